/*
 * Drives the saved timers from one routine that wakes after a second's pause. It follows the
 * server clock first, so that the later steps work after a jump of the clock has been dealt with;
 * then it begins a new day if one is due, renews the shop limits and steps the countdowns.
 * Initialize runs the first two steps at once, before the routine starts.
 */
#include "game/logic/time_manager.h"

#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/saved_moments.h"

using TimerKey = TimeDataModel::TimerKey;

void TimeManager::Initialize() {
  FollowClock();  // it may have jumped while the game was loading
  BeginDayIfNew();
  StartRoutine("Step", StepRoutine());
}

void TimeManager::Dispose() {
  StopRoutines();
  OnDailyReset.Clear();
}

void TimeManager::FollowClock() {
  auto now = ServerClock::DateTimeUtcNow(), last = std::exchange(_lastStep, now);
  auto& clock = Saved::Times()->Clock;
  // A step backwards or of more than a day counts as a jump: from 12:00 to 11:59 refits the saved
  // moments, while from 12:00 to 12:01 the clock simply goes on.
  if (now < last || now - last > std::chrono::days(1) || clock.IsBatteryClockHereToStay())
    SavedMoments::FitTo(now);
  else
    clock.GoOn(now);
}

// Both times are compared in the player's current time zone, so that travelling alone begins no new day.
void TimeManager::BeginDayIfNew() {
  auto times = Saved::Times();
  auto lastReset = times->TimerDict.Find(TimerKey::LastDailyReset);
  // Without a saved reset the day counts as new. So does an earlier date, since the midnights are
  // compared for equality.
  if (lastReset && lastReset->ToLocal().Midnight() == ServerClock::DateTimeLocalNow().Midnight()) return;
  // Saved before the event is raised, so that listeners find the new reset time.
  times->SaveTimerNow(TimerKey::LastDailyReset);
  OnDailyReset.Raise();
}

Task<> TimeManager::StepRoutine() {
  while (true) {
    co_await Seconds(1);
    FollowClock();
    BeginDayIfNew();
    Saved::Shop()->RenewPurchaseLimits();  // thirty days may end at any hour
    StepCountdowns();
  }
}

// Executing a countdown may add or remove others.
void TimeManager::StepCountdowns() {
  // Shared ownership keeps a timer alive until its turn, even if an earlier one has removed it
  // from its dictionary.
  std::vector<std::shared_ptr<CountDownTimeModel>> timers;
  auto times = Saved::Times();
  for (auto& timer : times->CountDownTimeModelDict) timers.push_back(times->CountDownTimeModelDict.Share(timer.Key));
  auto shop = Saved::Shop();
  for (auto& timer : shop->PromotionModelDict) timers.push_back(shop->PromotionModelDict.Share(timer.ShopIndex));
  for (auto& timer : timers)
    Log::Guard("TimeManager", [&] {
      timer->InvokeTimer();
      if (!timer->IsExecuted && timer->IsTimeUp()) timer->Execute();
    });
}

TimeSpan TimeManager::GetTimeSpanTilDailyReset() {
  return DateTimeUtil::GetRemainingTimeUntilTomorrow(ServerClock::DateTimeLocalNow());
}

// ---- waits that can be shortened

CountDownTimeModel* TimeManager::GetCountDownTimeModelBySkippableContent(SkippableContent content) {
  auto key = content == SkippableContent::Mastery ? TimerKey::MasteryUpgrade : TimerKey::BeanPackagingTime;
  return Saved::Times()->CountDownTimeModelDict.Find(key);
}

void TimeManager::SkipTimer(SkippableContent content, int64_t seconds) {
  if (auto timer = GetCountDownTimeModelBySkippableContent(content)) timer->SkipTime(seconds);
}

void TimeManager::CompleteTimer(SkippableContent content) {
  // Moves the end to the present and leaves the execution to StepCountdowns.
  if (auto timer = GetCountDownTimeModelBySkippableContent(content)) timer->SetEndTime(ServerClock::DateTimeUtcNow());
}

int TimeManager::ConvertRemainTimeToGem(int remainingMinute) {
  auto& prices = DataContainer::Instance()->TimeSkipPriceDict;
  int gems = prices.front().second.Gem;
  // Relies on rows that rise by minutes, as the last row reached sets the price. With rows for 10
  // and 60 minutes, a wait of 45 costs the price of the first; so does a wait of 5, through the
  // starting value.
  for (auto& [minutes, price] : prices)
    if (remainingMinute >= minutes) gems = price.Gem;
  return gems;
}
