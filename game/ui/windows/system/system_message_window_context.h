#pragma once

#include "game/ui/window_name.h"

// Short messages that fade while they drift upwards. A new one replaces the last.
class SystemMessageWindowContext : public Context {
 public:
  Property<std::string> Message;
  Property<float> MessageAlpha;
  Property<vec3> MessagePosition;
  Property<bool> IsLevelUpMessage;
  Property<std::string> BeforeLevel, AfterLevel;

  void Initialize() override;
  void ToastMessage(const std::string& message);
  void ToastLevelUpMessage(const std::string& towerName, int level, int amount);

 private:
  void Fade(double delay);
  void MakeWay(WindowName window);
};
