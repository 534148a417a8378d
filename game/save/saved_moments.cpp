#include "game/save/saved_moments.h"

#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/text_util.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"

namespace SavedMoments {
namespace {

// Whether the clock is right now or was right before, only the next visit tells. So what a moment was before the clock
// was put back by days is kept among the timers, under its name, and beside them when that visit began.
constexpr std::string_view Before = "was_";
constexpr auto VisitKey = "was";
constexpr std::chrono::days LongestVisit{1};

constexpr auto MentorsVisit = "mentor_login";

constexpr std::string_view Over = "over_";  // the end of a paid time that is over, by the clock

// What counts from these moments was paid, or waited for.
using Visitor = std::function<void(const std::string& name, DateTime& moment, SaveRecord& record)>;
void ForEachMoment(const Visitor& visit) {
  auto& times = *Saved::Times();
  for (auto& [key, time] : times.TimerDict)
    if (key != VisitKey && !key.starts_with(Before) && !key.starts_with(Over)) visit(key, time, times);
  auto& shop = *Saved::Shop();
  for (auto& purchase : shop.PurchaseModelDict) {
    visit(fmt::format("bought_{}", purchase.Index), purchase.PurchasedDate, shop);
    visit(fmt::format("unpacked_{}", purchase.Index), purchase.StorageGrantDate, shop);
  }
  for (auto& pass : Saved::Passes()->CafePassModelDict)
    visit(fmt::format("pass_{}", pass.Index), pass.PassStartDate, *Saved::Passes());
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

void GoOnWithMonth(int product, DateTime end, DateTime now) {
  auto purchase = Saved::Shop()->PurchaseModelDict.Find(product);
  auto begin = end - PaidMonth;
  bool isBoughtAgain = purchase && purchase->Count > 0;
  if (!purchase || isBoughtAgain || begin > now) return;  // before its begin the clock is behind
  purchase->AddCount(begin);
  purchase->StorageGrantDate = begin;
}

// Only a clock that ran ahead has seen their end.
void GoOnWithPaidTimes(DateTime now) {
  constexpr std::chrono::days longest{365};
  for (auto& [key, end] : OrderedMap(Saved::Times()->TimerDict)) {
    if (!key.starts_with(Over) || end <= now || end > now + longest) continue;
    Saved::Times()->RemoveTimer(key);
    auto name = key.substr(Over.size());
    if (auto product = TextUtil::TryParseInt(name))
      GoOnWithMonth(*product, end, now);
    else
      Saved::Times()->AddCountDownTimer(name, now - LongestVisit, end);  // was not bought in this visit
  }
}

void BringBackMoments(DateTime now) {
  std::map<std::string, DateTime> before;
  ForEachMoment([&](auto& name, DateTime& moment, SaveRecord& record) {
    if (moment > now + LongestVisit) before[std::string(Before) + name] = moment;
    if (name != MentorsVisit)
      BringBack(record, now, moment);
    else if (moment > now + LongestVisit)  // the next visit counts at once; less may be today's, which was paid
      BringBack(record, now - std::chrono::days(1), moment);
  });
  if (before.empty()) return;
  auto& timers = Saved::Times()->TimerDict;
  timers.emplace(VisitKey, now);
  for (auto& [key, moment] : before) timers.emplace(key, moment);
  Saved::Times()->Changed();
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

// ---- a visit with a clock that was behind is over

struct Visit {
  DateTime Begin;
  std::map<std::string, DateTime> Before;

  bool Has(DateTime moment) const { return moment >= Begin && moment < Begin + LongestVisit; }
};

// Without moments before it, if its clock was the right one and goes on.
std::optional<Visit> TakePastVisit(DateTime now) {
  auto& times = *Saved::Times();
  auto begin = times.TimerDict.Find(VisitKey);
  if (!begin || now < *begin + LongestVisit) return {};
  // Years behind what was before, the clock is still a wrong one.
  constexpr std::chrono::days farBehind{365};
  if (std::ranges::any_of(times.TimerDict, [&](auto& timer) {
        return timer.first.starts_with(Before) && timer.second > now + farBehind;
      }))
    return {};
  Visit visit{*begin};
  for (auto& [key, moment] : OrderedMap(times.TimerDict)) {
    if (!key.starts_with(Before)) continue;
    if (moment <= now) visit.Before[key.substr(Before.size())] = moment;
    times.TimerDict.erase(key);
  }
  times.RemoveTimer(VisitKey);
  return visit;
}

// What that visit has brought lasts from now on.
void MoveToNow(const Visit& visit, DateTime now) {
  auto late = now - visit.Begin;
  for (auto& timer : Saved::Times()->CountDownTimeModelDict)
    if (!IsWait(timer) && visit.Has(timer.StartTime))
      timer.SkipTime(-std::chrono::duration_cast<std::chrono::seconds>(late).count());
  for (auto& post : Saved::Posts()->Posts)
    if (dynamic_cast<InGameRewardPostPayload*>(post.get()) && visit.Has(post->SentDate))
      post->ExpirationDate = post->ExpirationDate + late;
}

void SetRight(DateTime now) {
  auto visit = TakePastVisit(now);
  if (!visit || visit->Before.empty()) return;
  MoveToNow(*visit, now);
  ForEachMoment([&](auto& name, DateTime& moment, SaveRecord& record) {
    if (auto before = visit->Before.find(name); before != visit->Before.end())
      moment = std::max(moment, before->second);
    else if (visit->Has(moment) && &record != Saved::Times().Get())  // a box that was emptied then is full by now
      moment = now;
    record.Changed();
  });
  // Nobody knows on which day that visit was, so it interrupts no row of days.
  auto& login = Saved::Attendance()->LastLoginUtcDt;
  login = std::max(login, now - std::chrono::days(1));
}

}  // namespace

void NoteEnd(const std::string& paid, DateTime end) {
  Saved::Times()->TimerDict[std::string(Over) + paid] = end;
  Saved::Times()->Changed();
}

void FitTo(DateTime now) {
  SetRight(now);
  GoOnWithPaidTimes(now);
  BringBackMoments(now);
  BringBackTheRest(now);
}

}  // namespace SavedMoments
