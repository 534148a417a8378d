#pragma once

// Every button answers at once: it gives way under the finger, springs back, clicks and pulses. One on the phone has a
// sound of its own, and the phone itself gives way where it was pressed.
class ClickCommand : public Component {
 public:
  bool OnPhone = false, MutesSound = false, MutesPulse = false;
  void Created() override;

 private:
  void Press();
  void Release();
  void Click();
};

// Beside a toggle: it is heard where it belongs to the phone.
class ToggleCommand : public Component {
 public:
  void Created() override;
};

// Explains its element in a bubble: <TooltipClickCommand terms="Item/Gem Item/Description/Gem"/>.
class TooltipClickCommand : public Component {
 public:
  std::vector<std::string> Terms;
  void Created() override;
  void Invoke();
};
