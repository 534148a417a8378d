#pragma once

namespace engine {

// Stands at or above the buttons that confirm something or take what is dear. No finger presses them before the
// question could be read: neither at once, nor by taps that go on from what was there before.
struct Question : Component {
  static constexpr double ReadingSeconds = 0.6;

  std::string Text;  // another one is another question

  // To a finger whose taps, each soon after the one before, began at that time.
  bool CanBeAnswered(double tapsBegan) const;

  void Enabled() override;
  void Changed() override;

 private:
  std::string _asked;
  double _since = 0;
};

}  // namespace engine
