#include "game/logic/boxes/speed_boost_logic.h"

#include "game/app/services/ad_manager.h"
#include "game/data/data_container.h"
#include "game/foundation/share.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

SpeedBoostLogic::SpeedBoostLogic(int cafeIndex)
    : _timerKey(TimeDataModel::TimerKey::SpeedBoostBox + std::to_string(cafeIndex)) {}

int SpeedBoostLogic::ElapsedSecond() { return Saved::Times()->GetTimerPassedSecondsAndSetIfNotExist(_timerKey); }
bool SpeedBoostLogic::IsFull() { return ElapsedSecond() >= DataContainer::Instance()->Config.SpeedBoostBoxMaxSecond; }
float SpeedBoostLogic::ElapsedRatio() {
  return ShareOf(ElapsedSecond(), DataContainer::Instance()->Config.SpeedBoostBoxMaxSecond);
}

void SpeedBoostLogic::ForceFillSpeedBoostBox() {
  constexpr int longEnough = 10000;  // seconds
  Saved::Times()->SetTimerPassedSeconds(_timerKey, longEnough);
  OnForceFilled.Raise();
}

void SpeedBoostLogic::GetReward() {
  if (std::exchange(IsFreeAd, false))
    Grant();
  else if (!_watchingAd)
    _watchingAd = StartRoutine(GrantAfterAd());
}

Task<> SpeedBoostLogic::GrantAfterAd() {
  if (co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::Jazz)) Grant();
}

void SpeedBoostLogic::Grant() {
  Saved::Times()->SetTimerPassedSeconds(_timerKey, 0);
  OnGetReward.Raise();
}
