#include "game/app/scenes/scene_control.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/windows/boxes/offline_reward_window_context.h"
#include "tests/ui/window_ways.h"

namespace {

void FillColdBrew(TestGame&, SaveSize size) {
  auto& tower = GameLogic::GetDutchTowerLogic(SceneControl::CurrentCafeIndex());
  tower.InitializeTimer();
  if (size != SaveSize::Little) tower.AddTimerPassedSeconds(3600);
}

void OpenColdBrew(TestGame&) {
  UINavigation::Push(WindowName::OfflineReward);
  ContextOf<OfflineRewardWindowContext>()->HasDutchBuff.Set(true);
}

const WindowWays AllWays({
    .Feature = "boxes",
    .Prepare = FillColdBrew,
    .Windows =
        {
            {WindowName::OfflineReward, OpenColdBrew},
        },
});

const UnboundMembers Unbound({
    {"OfflineRewardWindowContext", "PromotionType", "its strip of offers comes with the shop"},
});

}  // namespace
