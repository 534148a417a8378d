#pragma once

#include "game/ui/screen_places.h"

class Showcase;

// Above a showcase on the floor: its red dot, while a new menu can be put in.
class ShowcaseContext : public FollowingContext {
 public:
  const Ref<::Showcase> Showcase;
  const int ShowcaseIndex;
  Property<bool> IsRedDotActive;  // the dot may be shown
  Property<bool> IsHide;          // together with the bubbles
  Property<vec3> RedDotPivot;

  ShowcaseContext(::Showcase& showcase, bool isRedDotActive, vec3 redDotPivot);
  void OnClick();
};
