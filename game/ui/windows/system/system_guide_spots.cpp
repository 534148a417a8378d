/*
 * Lets the story's guide confirm received items; windows above theirs are popped first, because
 * confirming pops the one in front.
 */
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/system/receive_item_window_context.h"

namespace {
void ConfirmReward() {
  UINavigation::PopUntil(WindowName::ReceiveItem);
  ContextOf<ReceiveItemWindowContext>()->OnClickConfirm();
}
}  // namespace

ANNOUNCE(GuideSpot{
    .Type = GuideType::ReceiveConfirm, .Path = "ReceiveItem/Confirm", .Click = ConfirmReward, .ShowsStoryAgain = true});
