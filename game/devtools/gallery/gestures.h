#pragma once

#include "game/ui/components/button_hold_command.h"

class DoubleClickCommand : public Component {
 public:
  Event<> OnDoubleClick;
  void Created() override;
};

// For actions that cannot be undone: raises OnHeld once the child "Gauge" has filled up. A short touch does nothing.
class ButtonHoldWithGaugeCommand : public HoldCommand {
 public:
  float GaugeAppearHoldTime = 0.25f, InvokeHoldTime = 1;  // seconds
  Event<> OnHeld;
  void Enabled() override { ShowGauge(0); }

 protected:
  Task<> Hold() override;
  void Release() override;

 private:
  void ShowGauge(float part);
};
