#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Shows those parts of the home screen that stand in one place, each by its own layout.
class HomePartList : public ItemList {
 public:
  HomePlace Place{};
  Template TemplateFor(const std::shared_ptr<Context>& item) override;
};

// Keeps a line of buttons inside the object around it: the line is as long as its buttons, and shrinks towards its
// pivot when they need more room than there is.
class ButtonLine : public Component {
 public:
  Ref<SceneObject> Room;      // as long as the line may get; none: the object around it
  Ref<SceneObject> Opposite;  // another line that comes from the other end of that room
  float MaxScale = 1;

  void LateFrame() override;

 private:
  int Along() const;  // the axis
  float Length() const;
};

// Moves its element up or down until all of it is seen, and shrinks it where it is higher than the screen.
class WholeOnScreen : public Component {
 public:
  float Below = 0;  // is left free, for what lies in front
  void LateFrame() override;
};
