/*
 * Waits until the logic announces rewards, lets the subclass show the payment, then sends each
 * reward flying from the box's place on the screen.
 */
#include "game/cafe/boxes/reward_box.h"

#include "game/cafe/camera_manager.h"
#include "game/ui/collect_effect.h"

void RewardBox::Enabled() {
  FloorBox::Enabled();
  Listen(Logic().OnGetReward, &RewardBox::OnGetReward);
}

void RewardBox::OnGetReward(const std::vector<Item>& rewards) {
  constexpr double homeIsBack = 0.2;  // and shows the counters that the rewards fly to
  ShowPayment();
  After(Seconds(homeIsBack), [this, rewards] {
    // Asked after the wait, since the camera may have moved in the meantime.
    auto from = CameraManager::Instance()->ScreenPointOf(Object().Position());
    for (auto& reward : rewards) CollectEffect::ExecuteEffect(reward, from);
  });
}
