/*
 * Measures time by storing moments and comparing them with the server clock, so nothing has to be
 * counted while the game is closed. Skipping time means moving stored moments: a plain timer's
 * start goes further into the past. Changes to the timer map are followed by Changed.
 */
#include "game/save/models/time_data_model.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"

using std::chrono::seconds;

void TimeDataModel::Store(SaveFields& save) {
  save("cdt_mdls", CountDownTimeModelDict, "clk", Clock);
  if (!save.IsReading()) {
    save("tm_dict", TimerDict);
    return;
  }
  // Reading goes through plain text, so that a timer that cannot be parsed is dropped alone and
  // the others still load.
  TextMap texts;
  save("tm_dict", texts);
  TimerDict.clear();
  for (auto& [key, text] : texts) {
    auto time = DateTimeUtil::TryParseExactUtcString(text, DateTimeUtil::DateTimeFormat::yyyyMMddHHmmss);
    if (time)
      TimerDict[key] = *time;
    else
      Log::Error("[Save] The damaged timer {} was left out: {}", key, text);
  }
  // Has to follow the loop, because a save without a clock entry gets its clock from the timers
  // just read.
  if (!save.Has("clk")) Clock.TakeFromTimers(TimerDict);
}

// ---- plain timers

void TimeDataModel::SaveTimerNow(const std::string& key) { SetTimerPassedSeconds(key, 0); }

DateTime TimeDataModel::GetTimer(const std::string& key, DateTime defaultTime) {
  if (auto time = TimerDict.Find(key)) return *time;
  if (defaultTime.IsNever()) defaultTime = ServerClock::DateTimeUtcNow();
  TimerDict[key] = defaultTime;
  Changed();
  return defaultTime;
}

int TimeDataModel::GetTimerPassedSeconds(const std::string& key) const {
  auto time = TimerDict.Find(key);
  return time ? DateTimeUtil::WholeSeconds(ServerClock::TimeSince(*time)) : 0;
}

int TimeDataModel::GetTimerPassedSecondsAndSetIfNotExist(const std::string& key) {
  // Called for its side effect: a missing key is stored as now, so the first call returns about 0.
  GetTimer(key);
  return GetTimerPassedSeconds(key);
}

void TimeDataModel::SetTimerPassedSeconds(const std::string& key, int64_t sec) {
  // Setting 90 at 12:00:00 stores 11:58:30, which reads back as 90 seconds passed.
  TimerDict[key] = ServerClock::DateTimeUtcNow() - seconds(sec);
  Changed();
}

void TimeDataModel::AddTimerPassedSeconds(const std::string& key, int64_t sec) {
  // A missing timer starts at now, so adding 60 to it leaves 60 seconds passed.
  auto time = GetTimer(key);
  TimerDict[key] = time - seconds(sec);
  Changed();
}

void TimeDataModel::AddTimerPassedSecondsAll(int64_t sec) {
  for (auto& [key, time] : TimerDict) time = time - seconds(sec);
  Changed();
}

void TimeDataModel::RemoveTimer(const std::string& key) {
  if (TimerDict.erase(key)) Changed();
}

// ---- countdowns

void TimeDataModel::AddCountDownTimer(const std::string& key, DateTime startTime, DateTime endTime,
                                      std::vector<int> intParams, Action onExecuted) {
  if (HasCountDownTimer(key)) return;
  auto timer = std::make_shared<CountDownTimeModel>(key, startTime, endTime, std::move(intParams));
  timer->OnExecuted = std::move(onExecuted);
  CountDownTimeModelDict.Add(std::move(timer));
  Changed();
}

void TimeDataModel::ExtendCountDownTimer(const std::string& key, std::chrono::seconds time, Action onExecuted) {
  auto now = ServerClock::DateTimeUtcNow();
  // Time is added to the later of the old end and now. At 12:00, ten more minutes turn an end of
  // 12:05 into 12:15, and one of 11:50 into 12:10. The given action is used only if a new
  // countdown is added.
  if (auto timer = CountDownTimeModelDict.Find(key))
    timer->SetEndTime(std::max(timer->EndTime, now) + time);
  else
    AddCountDownTimer(key, now, now + time, {}, std::move(onExecuted));
}

void TimeDataModel::RemoveCountDownTimer(const std::string& key) {
  if (CountDownTimeModelDict.Remove(key)) Changed();
}

void TimeDataModel::SpendTimeAllCountDownTimer(int64_t sec) {
  for (auto& timer : CountDownTimeModelDict) timer.SkipTime(sec);
  Changed();
}
