#pragma once

// Tells why the phone is about to ask whether the game may follow the device.
class AttWindowContext : public Context {
 public:
  Property<std::string> TitleText, DetailText, ContinueText;
  bool HasPressedContinueButton = false;

  void Initialize() override;
  void PressContinue() { HasPressedContinueButton = true; }
};
