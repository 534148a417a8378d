#pragma once

// Explains why the phone is about to ask whether the game may track the device.
class AttWindowContext : public Context {
 public:
  Property<std::string> TitleText, DetailText, ContinueText;
  bool HasPressedContinueButton = false;

  void Initialize() override;
  void PressContinue() { HasPressedContinueButton = true; }
};
