/*
 * Keeps a countdown as a start and an end by the server's clock. Passed time, remaining time,
 * slider and text are worked out from these two at each call, so nothing has to tick while the
 * game is closed. Setters report each change through `Changed`. `Execute` marks the countdown as
 * done, runs the callback and then chooses by key whether it stays or is removed.
 */
#include "game/save/models/count_down_time_model.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/foundation/share.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/saved_moments.h"
#include "texts/Utilities.h"

namespace {
using TimerKey = TimeDataModel::TimerKey;
using std::chrono::seconds;

// A stored moment has whole seconds.
DateTime ToSecond(DateTime time) { return time - TimeSpan(time.Ticks % TimeSpan::period::den); }
}  // namespace

CountDownTimeModel::CountDownTimeModel(std::string key, DateTime startTime, DateTime endTime,
                                       std::vector<int> intParams)
    : Key(std::move(key)),
      StartTime(ToSecond(startTime)),
      EndTime(ToSecond(endTime)),
      IntParams(std::move(intParams)) {}

void CountDownTimeModel::Store(SaveFields& save) {
  save.Required("key", Key);
  StoreTimes(save);
}

void CountDownTimeModel::StoreTimes(SaveFields& save) {
  save("s_tm", StartTime, "e_tm", EndTime, "i_prm", IntParams, "is_e", IsExecuted);
}

void CountDownTimeModel::SetStartTime(DateTime time) {
  StartTime = time;
  Changed();
}

void CountDownTimeModel::SetEndTime(DateTime time) {
  EndTime = time;
  Changed();
}

// Both moments move, so the length stays the same and the slider advances. With 40 of 100 seconds
// passed, skipping 30 gives 70 of 100, whereas `AddEndTime(100)` would give 40 of 200.
void CountDownTimeModel::SkipTime(int64_t sec) {
  StartTime = StartTime - seconds(sec);
  EndTime = EndTime - seconds(sec);
  Changed();
}

void CountDownTimeModel::AddEndTime(int64_t sec) { SetEndTime(EndTime + seconds(sec)); }

int CountDownTimeModel::GetPassedSeconds() const {
  return DateTimeUtil::WholeSeconds(ServerClock::TimeSince(StartTime));
}
int CountDownTimeModel::GetRemainSeconds() const { return DateTimeUtil::WholeSeconds(ServerClock::TimeUntil(EndTime)); }

float CountDownTimeModel::GetSliderValue() const {
  return std::min(ShareOf(ServerClock::TimeSince(StartTime).count(), (EndTime - StartTime).count()), 1.f);
}

std::string CountDownTimeModel::GetTimerText() const { return GetTimerTextFromSec(GetRemainSeconds()); }

std::string CountDownTimeModel::GetTimerTextFromSec(int sec) {
  namespace Units = ScriptLocalization::Utilities;
  using namespace DateTimeUtil::Constant;
  // For example, 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds. With a day or more,
  // the text leaves out the seconds.
  int days = sec / SecondsPerDay, hours = sec / SecondsPerHour % HoursPerDay;
  int minutes = sec / SecondsPerMinute % MinutesPerHour, seconds = sec % SecondsPerMinute;
  if (days > 0)
    return fmt::format("{}{} {}{} {}{}", days, Units::Day_Digit(), hours, Units::Hour_Digit(), minutes,
                       Units::Minute_Digit());
  if (hours > 0)
    return fmt::format("{}{} {}{} {}{}", hours, Units::Hour_Digit(), minutes, Units::Minute_Digit(), seconds,
                       Units::Second_Digit());
  if (minutes > 0) return fmt::format("{}{} {}{}", minutes, Units::Minute_Digit(), seconds, Units::Second_Digit());
  return fmt::format("{}{}", seconds, Units::Second_Digit());
}

// The flag keeps an executed countdown finished even if its end is moved later or the clock goes
// back.
bool CountDownTimeModel::IsTimeUp() const { return IsExecuted || EndTime <= ServerClock::DateTimeUtcNow(); }

void CountDownTimeModel::Execute() {
  // Set before the callback, which thus already finds `IsTimeUp` true.
  IsExecuted = true;
  Changed();
  if (OnExecuted) OnExecuted();
  if (Key == TimerKey::BeanPackagingTime) return;  // stays until its reward is taken
  if (Key == TimerKey::MasteryUpgrade) {
    CompleteMasteryUpgrade();
    return;
  }
  if (Key == PromotionKey) return;  // stays, to show that the offer was made
  // Has to come before the removal, because it still needs both times of this object.
  if (Key == TimerKey::Barista || Key == TimerKey::RemoveAd) SavedMoments::NoteEnd(Key, StartTime, EndTime);
  // Removed at once, because a save in between would keep it forever. This may destroy the object.
  Saved::Times()->RemoveCountDownTimer(std::string(Key));
}

// The countdown stays until the player has seen the new level: the window that shows it removes it.
void CountDownTimeModel::CompleteMasteryUpgrade() {
  // `at` throws if the countdown was made without these two numbers.
  int mastery = IntParams.at(0), levelBefore = IntParams.at(1);
  // Done before the event, so that listeners find the mastery already upgraded.
  Saved::Masteries()->UpgradeMastery(mastery);
  MasteryModel::OnUpgradeCompleted->Raise(mastery, levelBefore);  // may destroy this object
}
