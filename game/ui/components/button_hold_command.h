#pragma once

// Beside a button: repeats its command while the button is held, faster and faster.
class ButtonHoldCommand : public Component {
 public:
  Event<> OnRepeat;
  void Created() override;

 private:
  void Press(), Release();
  Task<> Repeat();
};
