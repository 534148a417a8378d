/*
 * Turns the leave times in the save into the length of the player's absence, once at the start,
 * and writes a new leave time whenever the game pauses, loses focus or ends.
 */
#include "game/logic/offline_timer.h"

#include "game/save/models/cafe_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"

// The last session may have begun and ended in different cafes, so the latest time counts.
int OfflineTimer::SecondsSinceLeaving() {
  auto times = Saved::Times();
  std::optional<int> seconds;
  for (auto& cafe : Saved::Cafes()->CafeModelDict) {
    auto key = TimeDataModel::TimerKey::Offline + std::to_string(cafe.Index);
    // The shortest time wins: 500 seconds for one cafe and 40 for another give 40.
    if (times->HasTimer(key)) seconds = std::min(seconds.value_or(INT_MAX), times->GetTimerPassedSeconds(key));
  }
  // Without a single timer the absence is 0, and a negative time counts as 0 too.
  return std::max(0, seconds.value_or(0));
}

void OfflineTimer::OnAwake() {
  _timerKey = TimeDataModel::TimerKey::Offline + std::to_string(Saved::Cafes()->CurrentCafeIndex);
  // Measured before the listeners exist, because SaveLeaveTime overwrites the time that is read
  // here.
  _offlineSeconds = SecondsSinceLeaving();
  Saved::Times()->GetTimer(_timerKey);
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
  if (auto times = Saved::Times()) times->SaveTimerNow(_timerKey);
}
