#pragma once

// Base of what a held button does, until the finger goes.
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
  std::vector<int> ClickCount{2, 4};                    // a pace ends when it has been kept more often than this
  bool CanRepeat = true;  // such as while the next time can be paid; the first one is always answered
  float Delay = 0;        // seconds, where the finger may be about to scroll: a short tap then counts as it ends
  Event<> OnRepeat;

  void Created() override;

 protected:
  Task<> Hold() override;

 private:
  void Click();

  bool _hasAnswered = false;  // this touch
};
