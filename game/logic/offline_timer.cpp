#include "game/logic/offline_timer.h"

#include "game/save/models/cafe_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"

void OfflineTimer::OnAwake() {
  auto save = SaveDataContainer::Instance();
  _timerKey = TimeDataModel::TimerKey::Offline + std::to_string(save->CafeDataModel()->CurrentCafeIndex);
  _offlineSeconds = save->TimeDataModel()->GetTimerPassedSecondsAndSetIfNotExist(_timerKey);
  Listen(Program::OnPaused, [this](bool isPaused) {
    if (isPaused) SaveLeaveTime();
  });
  Listen(Program::OnFocused, [this](bool isFocused) {
    if (!isFocused) SaveLeaveTime();
  });
}

void OfflineTimer::OnDestroySingleton() {
  if (!_timerKey.empty()) SaveLeaveTime();
}

void OfflineTimer::SaveLeaveTime() const {
  if (!SaveDataContainer::HasInstance() || !SaveDataController::HasInstance()) return;
  if (auto times = SaveDataContainer::Instance()->TimeDataModel()) times->SaveTimerNow(_timerKey);
}
