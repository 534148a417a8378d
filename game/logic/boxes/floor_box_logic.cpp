/*
 * Reads how full a box is from a saved timer for its cafe, and pays it out with or without an ad.
 * Pay() and PayForAd() don't check whether the box is full or an ad is running, so derived classes
 * must do that first. Both ways end in Pay(), which empties the box, grants the items and then
 * tells the listeners.
 */
#include "game/logic/boxes/floor_box_logic.h"

#include "game/foundation/server_clock.h"
#include "game/foundation/share.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

FloorBoxLogic::FloorBoxLogic(const std::string& timerKey, int cafeIndex, AdEntryPoint adEntryPoint)
    : _cafeIndex(cafeIndex), _timerKey(timerKey + std::to_string(cafeIndex)), _adEntryPoint(adEntryPoint) {}

// ---- filling

float FloorBoxLogic::ElapsedRatio() {
  // Returns before the timer is touched, so a box that can't fill yet doesn't start one here.
  if (!CanFill()) return 0;
  return std::min(1.f, ShareOf(Saved::Times()->GetTimerPassedSecondsAndSetIfNotExist(_timerKey), FillSeconds()));
}

DateTime FloorBoxLogic::FullAt() {
  // A quarter full with 600 seconds to fill leaves 450 seconds.
  auto secondsLeft = std::lround((1 - ElapsedRatio()) * static_cast<float>(FillSeconds()));
  return ServerClock::DateTimeUtcNow() + std::chrono::seconds(secondsLeft);
}

void FloorBoxLogic::ForceFill() { SetTimer(FillSeconds()); }

void FloorBoxLogic::SetTimer(int passedSeconds) {
  Saved::Times()->SetTimerPassedSeconds(_timerKey, passedSeconds);
  OnTimerSet.Raise();
}

// ---- paying

void FloorBoxLogic::Pay(const std::vector<Item>& rewards) {
  SetTimer(0);
  Grant(rewards);
  OnGetReward.Raise(rewards);
}

void FloorBoxLogic::PayForAd(std::vector<Item> rewards) {
  if (std::exchange(IsFreeAd, false))
    Pay(rewards);
  else
    _watchingAd = StartRoutine(PayAfterAd(std::move(rewards)));
}

Task<> FloorBoxLogic::PayAfterAd(std::vector<Item> rewards) {
  if (co_await AdManager::Instance()->ShowRewardAd(_adEntryPoint)) Pay(rewards);
}
