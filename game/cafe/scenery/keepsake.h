#pragma once

// Objects that stay in the cafe after a story: its children appear once the player has seen it. They are hidden during
// stories of the same cat, which bring their own.
class Keepsake : public Component {
 public:
  int CatIndex = 0;
  int StoryIndex = 0;  // without a cat: the line of a main story from which they are shown, even during that story
  bool IsOnlyAtNight = false;

  void Started() override;
  void Frame() override;

 private:
  bool IsDue() const;
  std::optional<bool> _isThere;
};
