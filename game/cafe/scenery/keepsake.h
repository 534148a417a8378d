#pragma once

// What a story leaves behind for good: the objects below are there once the player has seen it. They step back while a
// story of the same cat is told, which brings its own.
class Keepsake : public Component {
 public:
  int CatIndex = 0;
  int StoryIndex = 0;  // without a cat: a line of a main story. From that line on it is there, also while that is told
  bool IsOnlyAtNight = false;

  void Started() override;
  void Frame() override;

 private:
  bool IsDue() const;
  std::optional<bool> _isThere;
};
