#pragma once

// The feedback of every button: it shrinks under the finger, springs back, clicks and vibrates. A button on the phone
// has its own sound, and nudges the phone.
class ClickCommand : public Component {
 public:
  bool OnPhone = false, MutesSound = false, MutesPulse = false;
  void Created() override;

 private:
  void Press();
  void Release();
  void Click();
};

// For a toggle: makes the phone's sound while the phone is open.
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
