/*
 * Lists how the window tests open the windows of the cold brew, the three boxes and the truck.
 * Prepare sets up the save first and notes whether the boxes should be full; the ways to open a
 * window read that note later, let an hour pass if needed and then focus the object.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/floor_box.h"
#include "game/cafe/boxes/paid_cheese_tower.h"
#include "game/cafe/towers/tower.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/windows/boxes/offline_reward_window_context.h"
#include "tests/boxes/box_steps.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

// Kept here because a way to open a window is not told the size of the save.
bool s_areBoxesFull = false;

void FillColdBrew(TestGame&, SaveSize size) {
  auto& tower = GameLogic::GetDutchTowerLogic(SceneControl::CurrentCafeIndex());
  // The timer is set up before the hour is added to it.
  tower.InitializeTimer();
  if (size != SaveSize::Little) tower.AddTimerPassedSeconds(3600);
}

void OpenColdBrew(TestGame&) {
  Tower::GetAnyTower(TowerId::Dutch)->Focus(true);
  // Set by hand after the window has opened, since its context is looked up here.
  ContextOf<OfflineRewardWindowContext>()->HasDutchBuff.Set(true);
}

// With SaveSize::Little, the boxes are still filling.
void FillBoxes(TestGame& game, SaveSize size) {
  FillColdBrew(game, size);
  ReceiveCheeseTruck();
  s_areBoxesFull = size != SaveSize::Little;
}

Way OpenBox(ContentType content) {
  return [content](TestGame& game) {
    if (s_areBoxesFull) LetTimePass(game, std::chrono::hours(1));
    FloorBox::Of(content)->Focus(true);
  };
}

void OpenTruck(TestGame& game) {
  if (s_areBoxesFull) LetTimePass(game, std::chrono::hours(1));
  PaidCheeseTower::Get()->Focus(true);
}

const WindowWays AllWays({
    .Feature = "boxes",
    .Fame = FameFor(ContentType::SpeedBoostBox),
    .Prepare = FillBoxes,
    .Windows =
        {
            {WindowName::OfflineReward, OpenColdBrew},
            {WindowName::TipBox, OpenBox(ContentType::TipBox)},
            {WindowName::CheeseBox, OpenBox(ContentType::Cheese)},
            {WindowName::SpeedBoostBox, OpenBox(ContentType::SpeedBoostBox)},
            {WindowName::PaidCheeseTower, OpenTruck},
        },
});

// Context members that no layout shows, each with its reason.
const UnboundMembers Unbound({
    {"SpeedBoostBoxWindowContext", "RemainUpTimeText", "never set: the layout counts down to BuffExpiration"},
    {"PaidCheeseTowerWindowContext", "MouseCoinText", "never set: MouseCoinReward tells the load"},
});

}  // namespace
