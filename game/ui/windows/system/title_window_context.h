#pragma once

#include "game/ui/window_context.h"

// The name of the game above the closed door.
class TitleWindowContext : public WindowContext {
 public:
  Property<vec3> LogoPosition;  // on the screen, over the cafe's front
  Property<bool> IsDoorOpen;
  void OpenDoor() { IsDoorOpen.Set(true); }

 protected:
  void OnShowing() override;
};
