#pragma once

namespace engine {

// Belongs at or above buttons that confirm something, or that spend something valuable. They cannot be pressed until
// there has been time to read the question: neither right away, nor by rapid taps that began before it appeared.
struct Question : Component {
  static constexpr double ReadingSeconds = 0.6;

  std::string Text;  // a new text makes it a new question

  // Whether it is open to a finger whose series of rapid taps began at that time.
  bool CanBeAnswered(double tapsBegan) const;

  void Enabled() override;
  void Changed() override;

 private:
  std::string _asked;
  double _since = 0;
};

}  // namespace engine
