#pragma once

#include "game/foundation/red_dot_controller.h"
#include "game/ui/red_dot_cause.h"

// Decides whether a red dot is lit. Layouts name the rule: <RedDot source="SkinCellRedDotSO" parameter="{SkinIndex}"/>.
// Each rule is in a source file of its feature.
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
