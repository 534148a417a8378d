#pragma once

#include "game/save/change_event_type.h"
#include "game/save/save_data_name.h"

// Something that can change a red dot: a property of the save, anything in one of its tables, or an event of the
// feature. A dot lists its causes next to its rule, and no other code refreshes it:
//   RedDotCauses DependsOn() override { return {ChangeEventType::Fame, *ResourceDataModel::OnSkinAdded}; }
class RedDotCause {
 public:
  RedDotCause(ChangeEventType property);
  RedDotCause(SaveDataName table);
  template <class... A>
  RedDotCause(Event<A...>& event)
      : _listen([&event](Listener& dot, const Action& refresh) { dot.Listen(event, refresh); }) {}

  // Refreshes the dot after each of its causes, when a feature unlocks, and when the cafe changes. It waits for the
  // next frame, so several changes in one frame cause a single refresh.
  static void Follow(Listener& dot, const std::vector<RedDotCause>& causes, const Action& refresh);

 private:
  std::function<void(Listener& dot, const Action& refresh)> _listen;
};
using RedDotCauses = std::vector<RedDotCause>;
