/*
 * Tells stories where the tip box, the cheese box and their reward buttons are, and what a click
 * on them does. For either box the clicks form a pair: the first opens it with a free ad, and the
 * second takes the reward through the window of that box.
 */
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/reward_box_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/story/guide_spot.h"

// What stories point at of the boxes.

namespace {

void OpenForFree(RewardBox* box) {
  if (!box) return;
  // Must come before the click, so that the click already finds the free ad.
  box->SetFreeAd();
  box->OnClickObject();
}

void OpenTipBox() {
  UINavigation::PopAll();
  UINavigation::OpenHome();
  OpenForFree(TipBox::Get());
}

void EmptyTipBox() {
  // Focus mode is left before the reward is taken, and PopAll then clears whatever windows remain.
  ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
  ContextOf<TipBoxWindowContext>()->GetReward();
  UINavigation::PopAll();
}

void OpenCheeseBox() {
  // Stops at Home, because the spot for this box lies in Home's own layout.
  UINavigation::PopUntil(WindowName::Home);
  OpenForFree(CheeseBox::Get());
}

void EmptyCheeseBox() { ContextOf<CheeseBoxWindowContext>()->GetReward(); }

}  // namespace

// The box is looked up inside the lambda, when the place is needed, and not when the spot is
// announced.
ANNOUNCE(GuideSpot{.Type = GuideType::TipBox,
                   .OnFloor = [] { return GuideSpot::Over(TipBox::Get(), 2); },
                   .Size = {500, 700},
                   .Click = OpenTipBox,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::TipBoxAdButton,
                   .Path = "TipBox/Contents/AdButton",
                   .Click = EmptyTipBox,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::CheeseBox,
                   .Path = "Home/LeftButtonLayout/CheeseBox",
                   .Click = OpenCheeseBox,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{
    .Type = GuideType::CheeseBoxAdButton, .Path = "CheeseBox/Contents/AdButton", .Click = EmptyCheeseBox});
// Has only a type: no place and no click are given here.
ANNOUNCE(GuideSpot{.Type = GuideType::CashierObject});
