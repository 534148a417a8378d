#pragma once

// The name of the game over the closed door.
class TitleWindowContext : public Context {
 public:
  Property<bool> IsDoorOpen;
  void Initialize() override;
  void OpenDoor() { IsDoorOpen.Set(true); }
};
