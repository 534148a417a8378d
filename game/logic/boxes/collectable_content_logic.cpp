/*
 * Keeps the fill level as the passed seconds of a saved timer, and runs the collection without an
 * ad.
 */
#include "game/logic/boxes/collectable_content_logic.h"

#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

int CollectableContentLogic::ElapsedSecond() { return Saved::Times()->GetTimerPassedSeconds(_timerKey); }
void CollectableContentLogic::InitializeTimer() { Saved::Times()->GetTimerPassedSecondsAndSetIfNotExist(_timerKey); }
void CollectableContentLogic::AddTimerPassedSeconds(int second) {
  InitializeTimer();
  Saved::Times()->AddTimerPassedSeconds(_timerKey, second);
}

void CollectableContentLogic::GetReward() {
  if (_watchingAd) return;
  // The refresh comes first, because GetRewardSuccessfully() pays the stored amounts, which may
  // date from an earlier minute.
  RefreshElapseTimeAndReward();
  if (IsCollectable())
    GetRewardSuccessfully(1);
  else
    OnTooEarly->Raise(MinMinute());
}
void CollectableContentLogic::EmptyTimer() { Saved::Times()->SetTimerPassedSeconds(_timerKey, 0); }
