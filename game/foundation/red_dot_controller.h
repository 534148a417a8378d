#pragma once

#include "game/foundation/red_dot_so.h"
#include "game/foundation/singleton.h"
#include "game/foundation/type_name.h"

// Knows all sources of red dots. After a change of what stands behind a dot:
// RedDotController::Instance()->InvokeRefreshStatus<SkinRedDotSO>().
class RedDotController : public Singleton<RedDotController, false> {
 public:
  template <class S>
  void InvokeRefreshStatus() {
    for (S* source : Object().GetAll<S>()) source->InvokeRefreshStatus();
  }

  template <class S>
  typename S::Status GetStatus(std::optional<int> parameter = {}) {
    if (S* source = Object().GetBelow<S>()) return source->GetStatus(parameter);
    LogMissing(TypeName(typeid(S)));
    return {};
  }

  RedDotSOBase* Find(const std::string& className);  // for layouts

 private:
  static void LogMissing(const std::string& className);
};
