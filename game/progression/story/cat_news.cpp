/*
 * Trims the list of due story conditions so that cats' posts come out in portions. Unread LaterDay
 * posts whose turn has come are news; everything else stays in the list. A portion restarts a
 * timer, and until three hours have passed, all news is held back.
 */
#include "game/progression/story/cat_news.h"

#include "game/progression/story/story_conditions.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

namespace CatNews {
namespace {

using TimerKey = TimeDataModel::TimerKey;

bool IsNews(const DataTable::StoryUnlockCondition* condition) {
  return condition->ConditionType == DataTable::StoryConditionType::LaterDay && condition->CatBookIndex != 0 &&
         !Saved::Stories()->CatBookFeeds.contains(condition->CatBookIndex) && StoryConditions::HasItsTurn(*condition);
}

bool HaveCatsJustWritten() {
  constexpr int pause = 3 * 3600;  // seconds
  return Saved::Times()->HasTimer(TimerKey::CatNews) &&
         Saved::Times()->GetTimerPassedSeconds(TimerKey::CatNews) < pause;
}

}  // namespace

void LeaveSomeForLater(std::vector<const DataTable::StoryUnlockCondition*>& due) {
  constexpr int share = 3;  // one cat in three writes at once, those that have waited longest first
  // Moves the news to the end without changing its order, so the erase below can cut off the tail.
  auto news = std::ranges::stable_partition(due, std::not_fn(IsNews));
  if (news.empty()) return;
  int written = 0;
  if (!HaveCatsJustWritten()) {
    // Rounded up, so even a single post gets through: 1 gives 1, and 4 give 2.
    written = (std::ssize(news) + share - 1) / share;
    Saved::Times()->SaveTimerNow(TimerKey::CatNews);
  }
  due.erase(news.begin() + written, due.end());
}

}  // namespace CatNews
