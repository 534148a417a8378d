#pragma once

// Base of commands that run while a button is held.
class HoldCommand : public Component {
 public:
  void Created() override;

 protected:
  virtual Task<> Hold() = 0;
  virtual void Release() { StopRoutine("Hold"); }

 private:
  void Press();
};

// Repeats its command while the button is held, faster and faster.
class ButtonHoldCommand : public HoldCommand {
 public:
  std::vector<float> IntervalTime{0.15f, 0.1f, 0.06f};  // seconds between two calls; the last pace stays
  std::vector<int> ClickCount{2, 4};                    // after more calls than this, the next interval applies
  bool CanRepeat = true;  // such as while the player can pay for the next one; the first call always runs
  float Delay = 0;  // seconds, for buttons in lists, where a touch may become a scroll: a short tap counts on release
  Event<> OnRepeat;

  void Created() override;

 protected:
  Task<> Hold() override;

 private:
  void Click();

  bool _hasAnswered = false;  // this touch
};
