#pragma once

// What a cat's story leaves behind for good: the objects below are there once the player has seen it.
class Keepsake : public Component {
 public:
  int CatIndex = 0, StoryIndex = 0;

  void Started() override;

 private:
  void Refresh();
};
