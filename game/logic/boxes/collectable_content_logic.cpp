#include "game/logic/boxes/collectable_content_logic.h"

#include "game/data/data_container.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

int CollectableContentLogic::ElapsedSecond() { return Saved::Times()->GetTimerPassedSeconds(_timerKey); }
void CollectableContentLogic::InitializeTimer() { Saved::Times()->GetTimerPassedSecondsAndSetIfNotExist(_timerKey); }
void CollectableContentLogic::AddTimerPassedSeconds(int second) {
  InitializeTimer();
  Saved::Times()->AddTimerPassedSeconds(_timerKey, second);
}

bool CollectableContentLogic::HasEnoughTime() {
  return ElapsedMinute() >= DataContainer::Instance()->Config.OfflineRewardMinMinute;
}
void CollectableContentLogic::GetReward() {
  if (_watchingAd) return;
  RefreshElapseTimeAndReward();
  if (HasEnoughTime())
    GetRewardSuccessfully(1);
  else
    OnTooEarly->Raise();
}
void CollectableContentLogic::EmptyTimer() { Saved::Times()->SetTimerPassedSeconds(_timerKey, 0); }
