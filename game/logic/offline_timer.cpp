#include "game/logic/offline_timer.h"

#include "game/save/models/cafe_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"

namespace {
// The last run may have begun in another cafe than it ended in: the newest stamp counts.
int SecondsSinceLeaving(const TimeDataModel& times) {
  std::optional<int> seconds;
  for (auto& cafe : SaveDataContainer::Instance()->CafeDataModel()->CafeModelDict) {
    auto key = TimeDataModel::TimerKey::Offline + std::to_string(cafe.Index);
    if (times.HasTimer(key)) seconds = std::min(seconds.value_or(INT_MAX), times.GetTimerPassedSeconds(key));
  }
  return std::max(0, seconds.value_or(0));
}
}  // namespace

int OfflineTimer::TakeOfflineSeconds(int cafeIndex, int seatIndex) {
  return _restedSeats.emplace(cafeIndex, seatIndex).second ? _offlineSeconds : 0;
}

void OfflineTimer::OnAwake() {
  auto save = SaveDataContainer::Instance();
  _timerKey = TimeDataModel::TimerKey::Offline + std::to_string(save->CafeDataModel()->CurrentCafeIndex);
  _offlineSeconds = SecondsSinceLeaving(*save->TimeDataModel());
  save->TimeDataModel()->GetTimer(_timerKey);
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
