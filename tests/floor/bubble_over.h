#pragma once

#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"

// The bubble over an object on the floor, or null.
inline std::shared_ptr<InteractableBubbleContext> BubbleOver(const Component& thing) {
  for (auto& bubble : ContextOf<InGameWindowContext>()->InteractableBubbles)
    if (bubble->FollowTarget.Get() == &thing.Object()) return bubble;
  return nullptr;
}
