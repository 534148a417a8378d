#include "game/cafe/boxes/reward_box.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/data/data_container.h"
#include "game/foundation/share.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"

RewardBox::RewardBox(std::string timerKey, AdEntryPoint adEntryPoint)
    : _timerKey(std::move(timerKey)), _adEntryPoint(adEntryPoint) {}

// ---- filling

std::string RewardBox::TimerKey() const { return _timerKey + std::to_string(SceneControl::CurrentCafeIndex()); }

int RewardBox::ElapsedSecond() {
  return std::min(Saved::Times()->GetTimerPassedSecondsAndSetIfNotExist(TimerKey()), FillSeconds());
}

float RewardBox::ElapsedRatio() { return ShareOf(ElapsedSecond(), FillSeconds()); }

void RewardBox::ForceFill() {
  constexpr int longEnough = 10000;  // seconds
  Saved::Times()->SetTimerPassedSeconds(TimerKey(), longEnough);
  RefreshRatio();
}

// ---- the offer

int RewardBox::GetAdRewardMultiplier() const {
  return DataContainer::Instance()->Config.BoxAdMultipliers.at(_adRewardStep);
}

void RewardBox::AddAdRewardMultiplier() {
  if (_adRewardStep < std::ssize(DataContainer::Instance()->Config.BoxAdMultipliers) - 1) _adRewardStep++;
  ShowOffer();
}

// ---- paying

void RewardBox::GetReward() {
  if (!IsFull || _watchingAd) return;
  RefreshElapseTimeAndReward();
  GetRewardSuccessfully(1);
  AddAdRewardMultiplier();
}

void RewardBox::GetMultipliedReward() {
  if (!IsFull || _watchingAd) return;
  RefreshElapseTimeAndReward();
  int multiplier = GetAdRewardMultiplier();
  _adRewardStep = 0;
  ShowOffer();
  if (std::exchange(IsFreeAd, false))
    GetRewardSuccessfully(multiplier);
  else
    _watchingAd = StartRoutine(PayAfterAd(multiplier));
}

Task<> RewardBox::PayAfterAd(int multiplier) {
  if (co_await AdManager::Instance()->ShowRewardAd(_adEntryPoint)) GetRewardSuccessfully(multiplier);
}

void RewardBox::GetRewardSuccessfully(int multiplier) {
  auto rewards = Rewards(multiplier);
  Saved::Times()->SetTimerPassedSeconds(TimerKey(), 0);
  RefreshRatio();
  Pay(multiplier);
  OnGetReward.Raise();
  LetRewardsFly(rewards);
}

void RewardBox::LetRewardsFly(const std::vector<Item>& rewards) {
  constexpr double homeIsBack = 0.2;  // with the counters that they fly to
  After(Seconds(homeIsBack), [this, rewards] {
    auto from = CameraManager::Instance()->ScreenPointOf(Object().Position());
    for (auto& reward : rewards) CollectEffect::ExecuteEffect(reward, from);
  });
}
