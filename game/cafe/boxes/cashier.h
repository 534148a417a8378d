#pragma once

#include "game/cafe/focusable_object.h"
#include "game/logic/boxes/cashier_logic.h"

// The counter with the till, in a cafe that has been renovated. Only its bubble takes a tap.
class Cashier : public FocusableObject {
 public:
  void OnClickBubble() override;
  void OnClickObject() override {}
  vec3 InteractableBubblePivot() const override { return {0, 300, 0}; }

  void Enabled() override;
  void Disabled() override;

 private:
  void OpenCounter();
  Task<> ShowBubbleWhenWorthIt();
  void GetReward();
  void ShowSpeechBubble();

  std::unique_ptr<CashierLogic> _till;  // while it is open
};
