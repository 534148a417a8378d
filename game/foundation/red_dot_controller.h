#pragma once

#include "game/foundation/component_extension.h"
#include "game/foundation/red_dot_so.h"
#include "game/foundation/singleton.h"

// Holds one source of each kind of red dot, created at its first use.
class RedDotController : public Singleton<RedDotController, false> {
 public:
  template <class... S>
  void InvokeRefreshStatus() {
    for (RedDotSOBase* source : {static_cast<RedDotSOBase*>(Object().Get<S>())...})
      if (source) source->InvokeRefreshStatus();
  }

  template <class S>
  typename S::Status GetStatus(std::optional<int> parameter = {}) {
    return Source<S>().GetStatus(parameter);
  }

  template <class S>
  S& Source() {
    return ComponentExtension::GetOrAdd<S>(Object());
  }

  RedDotSOBase* Find(const std::string& className);  // for layouts
};
