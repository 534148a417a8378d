#include "game/logic/boxes/collectable_content_logic.h"

#include "game/data/data_container.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"

namespace {
Ref<TimeDataModel> Times() { return SaveDataContainer::Instance()->TimeDataModel(); }
}  // namespace

int CollectableContentLogic::ElapsedSecond() { return Times()->GetTimerPassedSeconds(_timerKey); }
void CollectableContentLogic::InitializeTimer() { Times()->GetTimerPassedSecondsAndSetIfNotExist(_timerKey); }
void CollectableContentLogic::AddTimerPassedSeconds(int second) {
  InitializeTimer();
  Times()->AddTimerPassedSeconds(_timerKey, second);
}

bool CollectableContentLogic::HasEnoughTime() {
  return ElapsedMinute() >= DataContainer::Instance()->Config.OfflineRewardMinMinute;
}
void CollectableContentLogic::GetReward() {
  if (_watchingAd) return;
  if (HasEnoughTime()) {
    GetRewardSuccessfully(1);
    return;
  }
  RefreshElapseTimeAndReward();
  ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI::No_Logoutreward);
}
void CollectableContentLogic::EmptyTimer() { Times()->SetTimerPassedSeconds(_timerKey, 0); }
