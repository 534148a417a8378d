#pragma once

// The name of the game over the closed door.
class TitleWindowContext : public Context {
 public:
  Property<vec3> LogoPosition;  // on the screen, over the cafe's front
  Property<bool> IsDoorOpen;
  void Initialize() override;
  void OpenDoor() { IsDoorOpen.Set(true); }

 private:
  void OnShowing();
};
