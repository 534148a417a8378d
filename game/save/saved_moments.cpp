#include "game/save/saved_moments.h"

#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/text_util.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"

namespace SavedMoments {
namespace {

// Whether the clock is right now or was right before, only its next leap tells. So what the moments were before the
// clock was put back by days is kept among the timers, under their names, and beside them when that was.
constexpr std::string_view Before = "was_";
constexpr auto PutBackKey = "was";
constexpr std::chrono::days LittleOff{1};
const auto OpeningDay = DateTime::Of(2024, 1, 1, 0, 0, 0, DateTime::Utc);  // an earlier clock is wrong
using DateTimeUtil::Constant::PaidMonth;

constexpr auto MentorsVisit = "mentor_login";

constexpr std::string_view Over = "over_";  // the end of a paid time that is over, by the clock

// What counts from these moments was paid, or waited for.
using Visitor = std::function<void(const std::string& name, DateTime& moment, SaveRecord& record)>;
void ForEachMoment(const Visitor& visit) {
  auto& times = *Saved::Times();
  for (auto& [key, time] : times.TimerDict)
    if (key != PutBackKey && !key.starts_with(Before) && !key.starts_with(Over)) visit(key, time, times);
  auto& shop = *Saved::Shop();
  for (auto& purchase : shop.PurchaseModelDict) {
    visit(fmt::format("bought_{}", purchase.Index), purchase.PurchasedDate, shop);
    visit(fmt::format("unpacked_{}", purchase.Index), purchase.StorageGrantDate, shop);
  }
  for (auto& pass : Saved::Passes()->CafePassModelDict)
    visit(fmt::format("pass_{}", pass.Index), pass.PassStartDate, *Saved::Passes());
  for (auto& season : Saved::Seasons()->SeasonalEventModelDict)
    visit(fmt::format("season_{}", season.EventIndex), season.TurnBeganAt, *Saved::Seasons());
  auto& card = *Saved::Attendance();
  visit("card", card.AttendanceStartedUtcDt, card);
  visit("login", card.LastLoginUtcDt, card);
  visit("row_of_days", card.LastConsecutiveRewardGranted, card);
  visit("first_missions", Saved::Quests()->OnboardingQuestStartDate, *Saved::Quests());
  visit("no_mentor", Saved::Mentoring()->UnregisterMentorTime, *Saved::Mentoring());
  visit(MentorsVisit, Saved::Mentoring()->MentorLastLoginTime, *Saved::Mentoring());
  for (auto& post : Saved::Posts()->Posts)
    if (dynamic_cast<InGamePost*>(post.get())) visit("post_" + post->Id, post->SentDate, *Saved::Posts());
}

// ---- the clock was put back

void BringBack(SaveRecord& record, DateTime latest, DateTime& moment) {
  if (moment <= latest) return;
  moment = latest;
  record.Changed();
}

// What is good for the player, such as a hired barista, keeps its end: it may have been paid.
bool IsWait(const CountDownTimeModel& timer) {
  using Key = TimeDataModel::TimerKey;
  return timer.Key == Key::MasteryUpgrade || timer.Key == Key::BeanPackagingTime ||
         timer.Key.starts_with(Key::PhotoReward) || timer.Key.starts_with(Key::ManagerSkill);
}

// Also while another month waits in its parcel: that one follows. One that was unpacked meanwhile runs, and what is
// left of this one comes at once.
void GoOnWithMonth(int product, DateTime end) {
  auto purchase = Saved::Shop()->PurchaseModelDict.Find(product);
  if (!purchase) return;
  auto begin = end - PaidMonth;
  if (purchase->Count > 0 && purchase->IsStorageReceived()) {
    bool isAnother = purchase->StorageGrantDate > begin + LittleOff;
    if (isAnother) GameLogic::WhenReady([begin] { GameLogic::Shop().GrantRestOfDailyGems(begin); });
    return;
  }
  if (purchase->Count == 0) purchase->AddCount(begin);
  purchase->StorageGrantDate = begin;
  purchase->Changed(true);
}

// Only a clock that ran ahead has seen their end.
void GoOnWithPaidTimes(DateTime now) {
  constexpr std::chrono::days longest{365};
  for (auto& [key, end] : OrderedMap(Saved::Times()->TimerDict)) {
    if (!key.starts_with(Over) || end <= now || end > now + longest) continue;
    auto name = key.substr(Over.size());
    auto product = TextUtil::TryParseInt(name);
    if (product && end - PaidMonth > now) continue;  // before its begin the clock is behind
    Saved::Times()->RemoveTimer(key);
    if (product)
      GoOnWithMonth(*product, end);
    else
      Saved::Times()->AddCountDownTimer(name, now - LittleOff, end);  // was not bought by this clock
  }
}

// A clock that once ran ahead has left moments that never come. They stay beside those of the clock that follows.
void Remember(const std::map<std::string, DateTime>& before, DateTime now) {
  auto& timers = Saved::Times()->TimerDict;
  timers[PutBackKey] = now;
  for (auto& [name, moment] : before) {
    auto key = std::string(Before) + name;
    timers[timers.contains(key) ? std::string(Before) + key : key] = moment;
  }
  Saved::Times()->Changed();
}

void BringBackMoments(DateTime now) {
  std::map<std::string, DateTime> before;
  bool isDaysOff = false;
  ForEachMoment([&](auto& name, DateTime& moment, SaveRecord& record) {
    if (moment <= now) return;
    before[name] = moment;
    bool isFarOff = moment > now + LittleOff;
    isDaysOff |= isFarOff;
    if (name != MentorsVisit)
      BringBack(record, now, moment);
    else if (isFarOff)  // the next visit counts at once; less may be today's, which was paid
      BringBack(record, now - std::chrono::days(1), moment);
  });
  auto lastPutBack = Saved::Times()->TimerDict.Find(PutBackKey);
  if (now < OpeningDay && !(lastPutBack && *lastPutBack < OpeningDay)) {  // also with nothing to bring back
    before["opening"] = OpeningDay;
    isDaysOff = true;
  }
  if (isDaysOff) Remember(before, now);
}

void BringBackTheRest(DateTime now) {
  for (auto& timer : Saved::Times()->CountDownTimeModelDict)
    if (IsWait(timer) && timer.StartTime > now) timer.SkipTime(DateTimeUtil::WholeSeconds(timer.StartTime - now));
  auto& shop = *Saved::Shop();
  BringBack(shop, now.ToLocal(), shop.ManagerVisitDate);
  BringBack(shop, now.ToLocal(), shop.ManagerVisitAdWatchedDate);
  std::chrono::minutes duration(DataContainer::Instance()->SuddenQuestConfig.SuddenQuestDuration);
  for (auto& quest : Saved::Quests()->SuddenQuestModels)
    BringBack(*Saved::Quests(), now + duration, quest->QuestEndDate);
  Log::Guard("SavedMoments", [&] {  // the folder of photos may fail, and the clock goes on
    for (auto& photo : Saved::PhotoFeed().PhotoAppFeeds) BringBack(photo, now.ToLocal(), photo.SavedAt);
  });
}

// ---- a clock that was behind is put right

// The time by the wrong clock, and what the moments were before it.
struct WrongTime {
  DateTime Begin, LastDay;
  std::map<std::string, DateTime> Before;

  // Some moments are stored to the minute.
  bool Has(DateTime moment) const { return moment > Begin - std::chrono::minutes(1) && moment < LastDay + LittleOff; }
};

// With the moments of before that have passed by now.
WrongTime TimeSincePutBack(DateTime now) {
  auto& timers = Saved::Times()->TimerDict;
  WrongTime time{timers.at(PutBackKey), Saved::Times()->GetTimer(TimeDataModel::TimerKey::LastDailyReset), {}};
  for (auto& [key, moment] : timers) {
    if (!key.starts_with(Before) || moment > now) continue;
    auto name = key.substr(Before.size());
    if (name.starts_with(Before)) name.erase(0, Before.size());
    time.Before[name] = std::max(time.Before[name], moment);
  }
  return time;
}

// It leaps ahead at least as far as it was put back. If it comes there day by day, it was right all the time.
bool IsPutRight(const WrongTime& time, DateTime now) {
  if (time.Before.empty()) return false;
  auto latest = std::ranges::max(std::views::values(time.Before));
  auto way = latest - time.Begin;
  return way > LittleOff && time.LastDay < latest && now - time.LastDay >= way;
}

void Forget(DateTime now, bool wasPutRight) {
  auto& times = *Saved::Times();
  auto isAhead = [&](auto& timer) { return timer.first.starts_with(Before) && timer.second > now; };
  bool isAnyAhead = std::ranges::any_of(times.TimerDict, isAhead);
  if (isAnyAhead && !wasPutRight) return;
  for (auto& [key, moment] : OrderedMap(times.TimerDict))
    if (key.starts_with(Before) && moment <= now) times.TimerDict.erase(key);
  if (!isAnyAhead) times.TimerDict.erase(PutBackKey);
  times.Changed();
}

// None, unless the clock has just been put right.
std::optional<WrongTime> TakeWrongTime(DateTime now) {
  auto& timers = Saved::Times()->TimerDict;
  if (!timers.contains(PutBackKey)) return {};
  auto time = TimeSincePutBack(now);
  bool isPutRight = IsPutRight(time, now);
  Forget(now, isPutRight);
  bool isAnotherYear = now - time.LastDay > PaidMonth;  // perhaps a wrong one, too: the next leap begins here
  if (isAnotherYear && timers.contains(PutBackKey)) timers[PutBackKey] = now;
  return isPutRight ? std::optional(time) : std::nullopt;
}

// What was paid by the wrong clock lasts from now on.
void Prolong(const WrongTime& time, TimeSpan leap) {
  for (auto& timer : Saved::Times()->CountDownTimeModelDict)
    if (!IsWait(timer) && time.Has(timer.StartTime))
      timer.SkipTime(-std::chrono::duration_cast<std::chrono::seconds>(leap).count());
  for (auto& post : Saved::Posts()->Posts)
    if (dynamic_cast<InGameRewardPostPayload*>(post.get()) && !time.Before.contains("post_" + post->Id) &&
        time.Has(post->SentDate))
      post->ExpirationDate = post->ExpirationDate + leap;
}

// The wrong clock may have seen the end of months that go on.
void NoteMonths(const WrongTime& time) {
  for (auto& purchase : Saved::Shop()->PurchaseModelDict) {
    auto row = DataContainer::Instance()->ShopDict.Find(purchase.Index);
    auto unpacked = time.Before.find(fmt::format("unpacked_{}", purchase.Index));
    if (row && row->ResetType == DataTable::ShopResetType::AfterMonth && unpacked != time.Before.end())
      NoteEnd(std::to_string(purchase.Index), unpacked->second + PaidMonth);
  }
}

void SetRight(const WrongTime& time, DateTime now) {
  Prolong(time, now - time.LastDay);
  NoteMonths(time);
  ForEachMoment([&](auto& name, DateTime& moment, SaveRecord& record) {
    if (auto before = time.Before.find(name); before != time.Before.end())
      moment = std::max(moment, before->second);
    else if (time.Has(moment) && &record != Saved::Times().Get())  // a box that was emptied then is full by now
      moment = now;
    record.Changed();
  });
  // Nobody knows on which day that was, so it interrupts no row of days.
  auto& login = Saved::Attendance()->LastLoginUtcDt;
  login = std::max(login, now - std::chrono::days(1));
}

}  // namespace

void NoteEnd(const std::string& paid, DateTime end) {
  Saved::Times()->TimerDict[std::string(Over) + paid] = end;
  Saved::Times()->Changed();
}

void FitTo(DateTime now) {
  if (auto wrongTime = TakeWrongTime(now)) SetRight(*wrongTime, now);
  GoOnWithPaidTimes(now);
  BringBackMoments(now);
  BringBackTheRest(now);
}

}  // namespace SavedMoments
