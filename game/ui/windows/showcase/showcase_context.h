#pragma once

#include "game/ui/screen_places.h"

class Showcase;

// Over a showcase on the floor: its red dot, while a new menu waits to be put in.
class ShowcaseContext : public FollowingContext {
 public:
  const Ref<::Showcase> Showcase;
  const int ShowcaseIndex;
  Property<bool> IsRedDotActive;  // it may show
  Property<bool> IsHide;          // with the bubbles
  Property<vec3> RedDotPivot;

  ShowcaseContext(::Showcase& showcase, bool isRedDotActive, vec3 redDotPivot);
  void OnClick();
};
