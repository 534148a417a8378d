#pragma once

#include "game/save/change_event_type.h"
#include "game/save/save_data_name.h"

// Something after which a red dot may have to change: a property of the save, anything in one of its tables, or an
// event of the feature. A dot names its causes next to its rule, and nobody refreshes it by hand:
//   RedDotCauses DependsOn() override { return {ChangeEventType::Fame, *ResourceDataModel::OnSkinAdded}; }
class RedDotCause {
 public:
  RedDotCause(ChangeEventType property);
  RedDotCause(SaveDataName table);
  template <class... A>
  RedDotCause(Event<A...>& event)
      : _listen([&event](Listener& dot, const Action& refresh) { dot.Listen(event, refresh); }) {}

  // Refreshes the dot after each of its causes, when a content unlocks, and in each cafe: in the next frame, when all
  // changes of this one are made, and so never twice in a frame.
  static void Follow(Listener& dot, const std::vector<RedDotCause>& causes, const Action& refresh);

 private:
  std::function<void(Listener& dot, const Action& refresh)> _listen;
};
using RedDotCauses = std::vector<RedDotCause>;
