/*
 * Ties quests, onboarding missions, story events and guide spots to the tip box, the cheese box
 * and the speed boost box. The functions are reached through the ANNOUNCE entries at the end,
 * which pair them with an identifier. Quests and missions use a box much as a player would, while
 * stories place it, fill it and mark its ad as free, and guide spots then open and empty it. Boxes
 * are looked up at the moment of use, because Get returns null while the cafe does not have them.
 */
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/speed_boost_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_event.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/reward_box_window_context.h"
#include "game/ui/windows/boxes/speed_boost_box_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "texts/UI.h"

// How quests lead to the boxes, and how stories point at them and use them.

namespace {

// ---- in quests

// Players who have just emptied the box need not wait for it to fill again.
template <class Box>
void Fill() {
  if (auto box = Box::Get()) box->Logic().ForceFill();
}

void TapTipBox() {
  if (auto box = TipBox::Get()) box->OnClickObject();
}
void PointAtTipBox() {
  // A box that is still filling gets no pointer, as there is nothing to collect yet.
  if (auto box = TipBox::Get(); box && box->IsFull) QuestGuide::PointAtFloor(box->Object());
}

void TapCheeseBox() {
  // CheeseBox ignores taps until it is full, so without the message a player led here by a quest
  // would see nothing happen. A cafe without the box gets the same message.
  if (auto box = CheeseBox::Get(); box && box->IsFull)
    box->OnClickObject();
  else
    ContextControl::ToastSystemMessage(Localization::Fill(ScriptLocalization::UI_Guide_Warning::NoMagician(),
                                                          ContextOf<CheeseBoxWindowContext>()->FillingParams.Get()));
}
void PointAtCheeseBox() {
  if (auto box = CheeseBox::Get(); box && box->IsFull) QuestGuide::PointAtFloor(box->Object());
}

// ---- in stories

// The first reward is free and needs no ad.
template <class Box, class Popup>
void FillForFree() {
  auto box = Box::Get();
  if (!box) return;
  box->Logic().ForceFill();
  box->Logic().IsFreeAd = true;
  // Comes last, so that the popup is refreshed with both the fill and the free ad in place.
  ContextOf<Popup>()->Refresh();
}

void PlaceTipBox() {
  // The box has to be placed first, since FillForFree gives up when Get finds none.
  CafeSceneManager::Instance()->ActiveObject(ContentType::TipBox);
  FillForFree<TipBox, TipBoxWindowContext>();
}

void PlaceCheeseBox() {
  CafeSceneManager::Instance()->ActiveObject(ContentType::Cheese);
  FillForFree<CheeseBox, CheeseBoxWindowContext>();
}

void PlaceSpeedBoostBox() {
  CafeSceneManager::Instance()->ActiveObject(ContentType::SpeedBoostBox);
  FillForFree<SpeedBoostBox, SpeedBoostBoxWindowContext>();
}

void OpenForFree(RewardBox* box) {
  if (!box) return;
  // Set before the tap, because the tap is what leads to the popup with the reward.
  box->Logic().IsFreeAd = true;
  box->OnClickObject();
}

void OpenTipBox() {
  UINavigation::PopAll();
  UINavigation::OpenHome();
  OpenForFree(TipBox::Get());
}

void EmptyTipBox() {
  ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
  ContextOf<TipBoxWindowContext>()->GetReward();
  UINavigation::PopAll();
}

void OpenCheeseBox() {
  // The guide spot for this is a button on the home screen, so home itself stays open and just the
  // windows above it close. OpenTipBox closes them all and opens home anew.
  UINavigation::PopUntil(WindowName::Home);
  OpenForFree(CheeseBox::Get());
}

// Needs no Pop, unlike EmptyTipBox: when the box stops being full, CheeseBox::Conjure plays the
// magician's exit and then closes the popup itself.
void EmptyCheeseBox() { ContextOf<CheeseBoxWindowContext>()->GetReward(); }

}  // namespace

ANNOUNCE(QuestWay{.Type = MainQuestType::GetTipBox,
                  .Content = ContentType::TipBox,
                  .Lead = TapTipBox,
                  .Hint = PointAtTipBox,
                  .Prepare = Fill<TipBox>});
ANNOUNCE(QuestWay{.Type = MainQuestType::GetMagician,
                  .Content = ContentType::Cheese,
                  .Lead = TapCheeseBox,
                  .Hint = PointAtCheeseBox,
                  .Prepare = Fill<CheeseBox>});
ANNOUNCE(MissionWay{.Type = OnboardingMission::GetTipBox,
                    .Content = ContentType::TipBox,
                    .Lead = TapTipBox,
                    .Place = QuestPlace::NotFirstCafe});
// Missions here have no Prepare, so a box that is still filling leads to the message in
// TapCheeseBox. The quest above fills it beforehand.
ANNOUNCE(MissionWay{.Type = OnboardingMission::GetMagician,
                    .Content = ContentType::Cheese,
                    .Lead = TapCheeseBox,
                    .Place = QuestPlace::NotFirstCafe});

ANNOUNCE(StoryEvent{"ActivateTipBox", PlaceTipBox});
ANNOUNCE(StoryEvent{"ActivateCheeseBox", PlaceCheeseBox});
ANNOUNCE(StoryEvent{"ActivateSpeedBoostBox", PlaceSpeedBoostBox});

// The lambda puts off the lookup until the spot is needed, so the entry can be registered before
// any cafe exists. The spots with a Path refer to a window's element instead.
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
ANNOUNCE(GuideSpot{.Type = GuideType::CashierObject});
