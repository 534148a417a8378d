/*
 * Collecting without an ad pays the plain reward and moves the offer one step up, while choosing
 * the ad pays by the current step and starts again at the first.
 */
#include "game/logic/boxes/reward_box_logic.h"

#include "game/data/data_container.h"

int RewardBoxLogic::GetAdRewardMultiplier() const {
  return DataContainer::Instance()->Config.BoxAdMultipliers.at(_adRewardStep);
}

void RewardBoxLogic::GetReward() {
  if (!IsFull() || _watchingAd) return;
  Pay(Rewards(1));
  // Stops at the last index, so at() stays in range: with three multipliers the step ends at 2.
  if (_adRewardStep < std::ssize(DataContainer::Instance()->Config.BoxAdMultipliers) - 1) _adRewardStep++;
}

void RewardBoxLogic::GetMultipliedReward() {
  if (!IsFull() || _watchingAd) return;
  auto rewards = Rewards(GetAdRewardMultiplier());  // a skill can end while the ad runs
  _adRewardStep = 0;
  PayForAd(std::move(rewards));
}
