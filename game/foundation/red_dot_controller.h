#pragma once

#include "game/foundation/red_dot_so.h"
#include "game/foundation/singleton.h"

// Holds one source of each kind of red dot, made when somebody first asks for it. After a change of what stands behind
// a dot: RedDotController::Instance()->InvokeRefreshStatus<SkinRedDotSO>().
class RedDotController : public Singleton<RedDotController, false> {
 public:
  template <class S>
  void InvokeRefreshStatus() {
    if (S* source = Object().Get<S>()) source->InvokeRefreshStatus();
  }

  template <class S>
  typename S::Status GetStatus(std::optional<int> parameter = {}) {
    S* source = Object().Get<S>();
    return (source ? *source : Object().Add<S>()).GetStatus(parameter);
  }

  RedDotSOBase* Find(const std::string& className);  // for layouts
};
