#include "game/save/saved_moments.h"

#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"

namespace SavedMoments {
namespace {

template <class... Moments>
void BringBack(SaveRecord& record, DateTime latest, Moments&... moments) {
  if (((moments <= latest) && ...)) return;
  ((moments = std::min(moments, latest)), ...);
  record.Changed();
}

// What is good for the player, such as a hired barista, keeps its end: it may have been paid.
bool IsWait(const CountDownTimeModel& timer) {
  using Key = TimeDataModel::TimerKey;
  return timer.Key == Key::MasteryUpgrade || timer.Key == Key::BeanPackagingTime ||
         timer.Key.starts_with(Key::PhotoReward) || timer.Key.starts_with(Key::ManagerSkill);
}

void BringBackTimers(TimeDataModel& times, DateTime now) {
  for (auto& [key, time] : times.TimerDict) BringBack(times, now, time);
  for (auto& timer : times.CountDownTimeModelDict)
    if (IsWait(timer) && timer.StartTime > now) timer.SkipTime(DateTimeUtil::WholeSeconds(timer.StartTime - now));
}

void BringBackShop(ShopDataModel& shop, DateTime now) {
  for (auto& purchase : shop.PurchaseModelDict) BringBack(shop, now, purchase.PurchasedDate, purchase.StorageGrantDate);
  BringBack(shop, now.ToLocal(), shop.ManagerVisitDate, shop.ManagerVisitAdWatchedDate);
}

void BringBackQuests(QuestDataModel& quests, DateTime now) {
  std::chrono::minutes duration(DataContainer::Instance()->SuddenQuestConfig.SuddenQuestDuration);
  for (auto& quest : quests.SuddenQuestModels) BringBack(quests, now + duration, quest->QuestEndDate);
  BringBack(quests, now, quests.OnboardingQuestStartDate);
}

}  // namespace

void BringBackTo(DateTime now) {
  BringBackTimers(*Saved::Times(), now);
  BringBackShop(*Saved::Shop(), now);
  BringBackQuests(*Saved::Quests(), now);
  auto& card = *Saved::Attendance();
  BringBack(card, now, card.AttendanceStartedUtcDt, card.LastLoginUtcDt, card.LastConsecutiveRewardGranted);
  for (auto& pass : Saved::Passes()->CafePassModelDict) BringBack(*Saved::Passes(), now, pass.PassStartDate);
  for (auto& post : Saved::Posts()->Posts)
    if (dynamic_cast<InGamePost*>(post.get())) BringBack(*Saved::Posts(), now, post->SentDate);
  BringBack(*Saved::Mentoring(), now, Saved::Mentoring()->UnregisterMentorTime);
  for (auto& photo : Saved::PhotoFeed().PhotoAppFeeds) BringBack(photo, now.ToLocal(), photo.SavedAt);
}

}  // namespace SavedMoments
