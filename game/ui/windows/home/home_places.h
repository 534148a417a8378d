#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Shows the parts of the home screen that belong to one place, each with its own layout.
class HomePartList : public ItemList {
 public:
  HomePlace Place{};
  Template TemplateFor(const std::shared_ptr<Context>& item) override;
};

// Keeps a line of buttons inside the object around it: the line is as long as its buttons, and shrinks towards its
// pivot when there is not enough room for them.
class ButtonLine : public Component {
 public:
  Ref<SceneObject> Room;      // as long as the line may get; none: the object around it
  Ref<SceneObject> Opposite;  // another line that starts at the other end of that room
  float MaxScale = 1;

  void LateFrame() override;

 private:
  int Along() const;  // the axis
  float Length() const;
};

// Moves its element up or down until all of it is visible, and shrinks it if it is taller than the screen.
class WholeOnScreen : public Component {
 public:
  float Below = 0;  // space to keep free, for what is in front
  void LateFrame() override;
};
