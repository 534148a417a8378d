#pragma once

#include "game/foundation/red_dot_controller.h"
#include "game/ui/red_dot_cause.h"

// What lights the red dots of a layout, which names it: <RedDot source="SkinCellRedDotSO" parameter="{SkinIndex}"/>.
// It stands in a source of its feature.
class RedDotRule : public RedDotSO<bool> {
 public:
  void Created() override {
    RedDotCause::Follow(*this, DependsOn(), [this] { InvokeRefreshStatus(); });
  }

 protected:
  virtual RedDotCauses DependsOn() = 0;
};

// For rules that build on others.
template <class Rule>
bool IsRedDotLit(std::optional<int> parameter = {}) {
  return RedDotController::Instance()->GetStatus<Rule>(parameter);
}
