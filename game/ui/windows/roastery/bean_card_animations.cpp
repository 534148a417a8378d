/*
 * Links the card animations to the window contexts: an animation event turns the large card over,
 * and an entrance reports its end.
 */
#include "game/ui/windows/roastery/bean_card_animations.h"

#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_card_info_window_context.h"

FIELDS(BeanCardAnimatorEventListener, OnEvent)
FIELDS(BeanCardEntrance, Clip, OnEnded)

void BeanCardAnimatorEventListener::OnEvent() { ContextOf<BeanCardInfoWindowContext>()->ToggleImageSide(); }

void BeanCardEntrance::Enabled() {
  Object().Get<TimelinePlayer>()->Play(Clip, TimelineEnd::None);
  // The end is timed from the clip's length, not reported by the player.
  After(Seconds(Clip.Seconds()), [this] { OnEnded.Raise(); });
}
