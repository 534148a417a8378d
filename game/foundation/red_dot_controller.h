#pragma once

#include "game/foundation/component_extension.h"
#include "game/foundation/red_dot_so.h"
#include "game/foundation/singleton.h"

// Holds one source of each kind of red dot, made when somebody first asks for it. After a change of what stands behind
// a dot: RedDotController::Instance()->InvokeRefreshStatus<SkinRedDotSO>().
class RedDotController : public Singleton<RedDotController, false> {
 public:
  template <class... S>
  void InvokeRefreshStatus() {
    for (RedDotSOBase* source : {static_cast<RedDotSOBase*>(Object().Get<S>())...})
      if (source) source->InvokeRefreshStatus();
  }

  template <class S>
  typename S::Status GetStatus(std::optional<int> parameter = {}) {
    return ComponentExtension::GetOrAdd<S>(Object()).GetStatus(parameter);
  }

  RedDotSOBase* Find(const std::string& className);  // for layouts
};
