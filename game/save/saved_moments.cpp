/*
 * Corrects the moments in the save after the clock has leapt. `FitTo` builds one `Mover` from the
 * clock's history and hands it to a function for each part of the save, which picks the kind of
 * move that suits each moment: a plain shift, by day, by refill or by calendar. Paid times that
 * ended too early come last, because they compare their already moved ends with `now`.
 */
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

using DateTimeUtil::Constant::PaidMonth;
using DateTimeUtil::Constant::SecondsPerDay;
using TimerKey = TimeDataModel::TimerKey;

// ---- moments

class Mover {
 public:
  explicit Mover(DateTime now) : _now(now), _leap(Saved::Times()->Clock.Leap(now)) {}

  bool HasLeapt() const { return _leap.IsLong; }
  void Move(SaveRecord& record, DateTime& moment) const { Set(record, moment, _leap.Move); }
  // Moves the end along with the beginning, so that the length stays the same.
  void Move(SaveRecord& record, DateTime& begin, DateTime& end) const {
    // Measured before the beginning moves. The end needs no report of its own, as it changes only
    // if the beginning does, and that move calls `Changed`.
    auto length = end - begin;
    Move(record, begin);
    end = begin + length;
  }
  // Of such a moment only the day counts. What was done today stays done, unless a new day begins.
  void MoveDay(SaveRecord& record, DateTime& moment) const {
    // Without a decision about the day, the moment shifts like the others.
    if (!_leap.BeginsDay) {
      Move(record, moment);
      return;
    }
    Set(record, moment, [this](DateTime utc) {
      // Counts whole days back from `_now`. Something done on the day last seen is 0 days ago and
      // lands on today; if a new day begins, it becomes 1 and lands on yesterday. Moments after
      // the day last seen count as 0 too.
      int daysAgo = std::max(0, DateTimeUtil::LocalDaysBetween(utc, _leap.LastSeen)) + *_leap.BeginsDay;
      return _now - std::chrono::days(daysAgo);
    });
  }
  // What refills within a day is full when a new day begins after a leap.
  void MoveRefill(SaveRecord& record, DateTime& moment) const {
    auto before = moment;
    Move(record, moment);
    // A shift of more than 12 hours means that the moment came from another clock. Unless it is
    // known that no new day begins, it is then set at least a day back: one that landed 3 hours
    // ago becomes 24 hours ago.
    bool isByOtherClock = std::chrono::abs(moment - before) > std::chrono::hours(12);
    if (isByOtherClock && _leap.BeginsDay.value_or(true)) moment = std::min(moment, _now - std::chrono::days(1));
  }
  // Moments that belong to a turn of a season stay in it if possible.
  void MoveByCalendar(SaveRecord& record, DateTime& moment) const {
    auto before = moment;
    Move(record, moment);
    // A moment that has already passed may move later but not earlier: one from 5 days ago that
    // would land 8 days ago stays at 5. Moments still ahead take the full correction.
    if (before <= _now) moment = std::max(moment, before);
  }

 private:
  static void Set(SaveRecord& record, DateTime& moment, const std::function<DateTime(DateTime)>& move) {
    // "Never" is no point in time, so it must not be shifted into one.
    if (moment.IsNever()) return;
    // Corrections work in UTC. A local moment is converted there and back, so that it keeps its
    // kind.
    bool isLocal = moment.Kind == DateTime::Local;
    auto moved = move(isLocal ? moment.ToUtc() : moment);
    if (isLocal) moved = moved.ToLocal();
    // Without this, each run would mark records as changed even when nothing moved.
    if (moment == moved) return;
    moment = moved;
    record.Changed();
  }

  DateTime _now;
  ClockHistory::Correction _leap;
};

void MoveTimers(const Mover& mover) {
  auto& times = *Saved::Times();
  for (auto& [key, time] : times.TimerDict) {
    if (key == TimerKey::LastDailyReset || key == TimerKey::DailyGemLastGrantedTime)
      mover.MoveDay(times, time);
    else
      mover.MoveRefill(times, time);
  }
  for (auto& timer : times.CountDownTimeModelDict) mover.Move(timer, timer.StartTime, timer.EndTime);
  // Ended times move as well, since `GoOnWithMonth` later copies their beginning back into the
  // purchase.
  for (auto& time : times.Clock.EndedTimes) {
    mover.Move(times, time.Begin, time.End);
    mover.Move(times, time.Over);
  }
}

void MoveShop(const Mover& mover) {
  auto& shop = *Saved::Shop();
  for (auto& promotion : shop.PromotionModelDict) mover.Move(promotion, promotion.StartTime, promotion.EndTime);
  for (auto& purchase : shop.PurchaseModelDict) {
    // A product that is no longer in the shop's data counts as not daily.
    auto product = DataContainer::Instance()->ShopDict.Find(purchase.Index);
    if (product && product->ResetType == DataTable::ShopResetType::Daily)
      mover.MoveDay(purchase, purchase.PurchasedDate);
    else
      mover.MoveByCalendar(purchase, purchase.PurchasedDate);
    mover.Move(purchase, purchase.StorageGrantDate);
  }
  mover.MoveDay(shop, shop.ManagerVisitDate);
  mover.Move(shop, shop.ManagerVisitAdWatchedDate);
}

void MoveProgress(const Mover& mover, DateTime now) {
  for (auto& pass : Saved::Passes()->CafePassModelDict) mover.Move(pass, pass.PassStartDate);
  auto& card = *Saved::Attendance();
  mover.Move(card, card.AttendanceStartedUtcDt);
  mover.MoveDay(card, card.LastLoginUtcDt);
  mover.Move(card, card.LastConsecutiveRewardGranted);
  auto& quests = *Saved::Quests();
  mover.Move(quests, quests.OnboardingQuestStartDate);
  std::chrono::minutes rush(DataContainer::Instance()->SuddenQuestConfig.SuddenQuestDuration);
  // Not shifted but capped: with a duration of 30 minutes, a quest that would end in 90 ends in
  // 30, and one that ends in 10 is left as it is.
  for (auto& quest : quests.SuddenQuestModels) quest->QuestEndDate = std::min(quest->QuestEndDate, now + rush);
  auto& mentoring = *Saved::Mentoring();
  mover.Move(mentoring, mentoring.UnregisterMentorTime);
  mover.MoveRefill(mentoring, mentoring.MentorLastLoginTime);
  for (auto& track : Saved::Achievements()->AchievementModelDict) mover.Move(track, track.TrophyGrantedDate);
}

// After a leap, letters wait longer, in case the player was away or the clock is ahead.
void MoveLetters(const Mover& mover, DateTime now) {
  constexpr std::chrono::days leastWait{30};
  for (auto& post : Saved::Posts()->Posts) {
    if (!dynamic_cast<InGamePost*>(post.get())) continue;
    if (dynamic_cast<RewardedAdPostPayload*>(post.get())) {
      mover.MoveDay(*Saved::Posts(), post->SentDate);
      continue;
    }
    mover.Move(*Saved::Posts(), post->SentDate, post->ExpirationDate);
    // After a long leap, a letter with 3 days left gets 30, while one with 40 keeps them.
    if (!mover.HasLeapt() || post->ExpirationDate >= now + leastWait) continue;
    post->ExpirationDate = now + leastWait;
    Saved::Posts()->Changed();
  }
}

void MovePhotos(const Mover& mover) {
  for (auto& photo : Saved::PhotoFeed().PhotoAppFeeds) mover.Move(photo, photo.SavedAt);
}

// ---- paid times that a wrong clock had ended

void GoOnWithTimer(ClockHistory::EndedTime& time) {
  auto lost = std::chrono::duration_cast<std::chrono::seconds>(Saved::Times()->Clock.LostOf(time));
  // `lost` is the whole loss so far, of which part may have been returned before. With 3600
  // seconds lost and 1000 given back, 2600 are added and 3600 noted, so a second run adds nothing.
  auto left = lost - std::chrono::seconds(time.SecondsGivenBack);
  if (left.count() <= 0) return;
  time.SecondsGivenBack = lost.count();
  Saved::Times()->ExtendCountDownTimer(time.Paid, left);
}

// Grants the gems of lost days at once. Returns true if the month runs again.
bool GoOnWithMonth(ClockHistory::EndedTime& month, int product, DateTime now) {
  auto purchase = Saved::Shop()->PurchaseModelDict.Find(product);
  auto lost = Saved::Times()->Clock.LostOf(month);
  if (!purchase || lost <= TimeSpan(0)) return false;
  bool isAnotherRunning = purchase->Count > 0 && purchase->IsStorageReceived();
  bool isPaidOut = month.SecondsGivenBack > 0;
  // The month resumes only if its moved end is still ahead, no newer purchase is running and none
  // of its days were paid out before.
  bool goesOn = month.End > now && !isAnotherRunning && !isPaidOut;
  // Days still ahead are left to the resumed month. With 10 days lost and 4 until the end, 6 are
  // granted now.
  if (goesOn) lost -= month.End - now;
  auto days = std::chrono::round<std::chrono::days>(lost).count() - month.SecondsGivenBack / SecondsPerDay;
  // However much was lost, a month never pays more days than it has.
  days = std::min<int64_t>(days, PaidMonth.count() - month.DaysPaid);
  if (days > 0) {
    // Counted before the grant, which may run later, so that another run does not grant the same
    // days again. The callback copies `days`, because `month` may be erased by then.
    month.DaysPaid += days;
    month.SecondsGivenBack += days * SecondsPerDay;
    GameLogic::WhenReady([=] { GameLogic::Shop().GrantDailyGem(PaidMonth.count(), days); });
  }
  // The entry stays in the list and remembers what was given back.
  if (!goesOn) return false;
  if (purchase->Count == 0) purchase->AddCount(month.Begin);
  purchase->StorageGrantDate = month.Begin;
  // Includes the days granted just now, so the resumed month does not pay them twice.
  purchase->DaysPaid = month.DaysPaid;
  purchase->Changed(true);
  return true;
}

void GoOnWithPaidTimes(DateTime now) {
  std::erase_if(Saved::Times()->Clock.EndedTimes, [now](auto& time) {
    // A number names a product with a paid month, other text a countdown timer. Returning true
    // erases the entry, as the purchase then holds the month again; timers stay, for their count
    // of seconds given back.
    if (auto product = TextUtil::TryParseInt(time.Paid)) return GoOnWithMonth(time, *product, now);
    GoOnWithTimer(time);
    return false;
  });
}

}  // namespace

void NoteEnd(const std::string& paid, DateTime begin, DateTime end, int daysPaid) {
  Saved::Times()->Clock.AddEndedTime(paid, begin, end, daysPaid);
  Saved::Times()->Changed();
}

void FitTo(DateTime now) {
  Mover mover(now);
  MoveTimers(mover);
  MoveShop(mover);
  MoveProgress(mover, now);
  MoveLetters(mover, now);
  Log::Guard("SavedMoments", [&] { MovePhotos(mover); });  // even if their folder fails, the rest goes on
  GoOnWithPaidTimes(now);
}

}  // namespace SavedMoments
