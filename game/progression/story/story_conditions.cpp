/*
 * Answers from the save whether a story's condition is met and whether the story may come yet,
 * which are separate questions: IsMet looks at progress, HasItsTurn at the stories that must come
 * before. NoteWatched writes the timer that DaysSince reads, so stories that wait for a later day
 * depend on it being called when a main story was watched. IsTold also asks StoryManager about the
 * story that is playing now.
 */
#include "game/progression/story/story_conditions.h"

#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

namespace StoryConditions {
namespace {

// Writing and reading both go through this key, so they cannot drift apart.
std::string TimerOf(int mainStoryIndex) { return TimeDataModel::TimerKey::MainStory + std::to_string(mainStoryIndex); }

// Quests follow one another by their `Order`: some with a higher index come first.
bool IsQuestReached(int cafeIndex, int questIndex, bool isCleared) {
  auto quests = Saved::Quests();
  auto currentIndex = quests->MainQuestIndexDict.Find(cafeIndex);
  auto current = currentIndex ? DataContainer::Instance()->GetMainQuest(cafeIndex, *currentIndex) : nullptr;
  auto asked = DataContainer::Instance()->GetMainQuest(cafeIndex, questIndex);
  if (!current || !asked || current->Order < asked->Order) return false;
  // If the current quest is at Order 6, one at 5 is both started and cleared. If it is the current
  // one itself, it is started, but cleared only once its reward is collected.
  return current != asked || !isCleared || quests->GetMainQuestCollected(cafeIndex);
}

// Older saves do not say when a story was watched. That counts as long ago.
int DaysSince(int mainStoryIndex) {
  auto watched = Saved::Times()->TimerDict.Find(TimerOf(mainStoryIndex));
  return watched ? DateTimeUtil::LocalDaysBetween(*watched, ServerClock::DateTimeUtcNow()) : INT_MAX;
}

// The last story that the cat's earlier posts lead to, or 0.
int CatStoryBefore(int catBookIndex) {
  auto& book = DataContainer::Instance()->CatBookDict;
  // Walks back one index at a time, past posts without a story, until it finds one or meets a gap.
  // From 105, with no story at 104 and story 2 at 103, it returns 2. It does not compare the cat,
  // so a gap must separate the posts of two cats.
  for (auto post = book.Find(catBookIndex - 1); post; post = book.Find(post->Index - 1))
    if (post->StoryIndex) return post->StoryIndex;
  return 0;
}

// Takes a main story, or the card of a cat's story. 0 requires nothing.
bool IsSeen(int storyOrCard) {
  // Cards are tried first, so a main story with the same number as a card would never be asked
  // about.
  if (auto card = DataContainer::Instance()->CatBookDict.Find(storyOrCard))
    return StoryManager::Instance()->HasWatchedStory(StoryType::CatStory, card->CatIndex, card->StoryIndex);
  return storyOrCard == 0 || Saved::Stories()->HasWatchedMainStory(storyOrCard);
}

}  // namespace

void NoteWatched(int mainStoryIndex) { Saved::Times()->SaveTimerNow(TimerOf(mainStoryIndex)); }

bool HasItsTurn(const DataTable::StoryUnlockCondition& condition) {
  if (!IsSeen(condition.After_0) || !IsSeen(condition.After_1)) return false;
  // The order of posts below matters only for cats; main stories name what they need in After_0
  // and After_1.
  if (condition.StoryType == StoryType::MainStory) return true;
  int before = CatStoryBefore(condition.CatBookIndex);
  return !before || StoryManager::Instance()->HasWatchedStory(StoryType::CatStory, condition.StoryTypeParam, before);
}

bool IsTold(int lineIndex) {
  // May be asked when there is no save yet; then nothing has been told.
  if (!Saved::Stories()) return false;
  int story = StoryOfLine(lineIndex);
  auto stories = StoryManager::Instance();
  return Saved::Stories()->HasWatchedMainStory(story) ||
         (stories->IsPlaying(story) && stories->StoryIndex() >= lineIndex);
}

bool IsMet(const DataTable::StoryUnlockCondition& condition) {
  auto cafe = Saved::Cafes()->CafeModelDict.Find(condition.CafeId);
  // Applies to all types: even a condition about a story is not met while its cafe is missing from
  // the save.
  if (!cafe) return false;
  int first = condition.ConditionParam_0, second = condition.ConditionParam_1;
  switch (condition.ConditionType) {
    case StoryConditionType::FirstVisit:
      return true;
    case StoryConditionType::ReachFame:
      return cafe->Fame >= first;
    case StoryConditionType::BuildTower:
      return Saved::Towers()->HasTower(first, condition.CafeId, second);
    case StoryConditionType::MainQuestStart:
    case StoryConditionType::MainQuestClear:
      return IsQuestReached(condition.CafeId, first, condition.ConditionType == StoryConditionType::MainQuestClear);
    case StoryConditionType::MainStoryEnd:
      return Saved::Stories()->HasWatchedMainStory(first);
    case StoryConditionType::CatStoryEnd:
      return StoryManager::Instance()->HasWatchedStory(StoryType::CatStory, first, second);
    case StoryConditionType::Renovation:
      // A parameter of 0 still asks for one renovation, or the condition would be met from the
      // start.
      return cafe->PrestigeCount >= std::max(first, 1);
    case StoryConditionType::LaterDay:
      // The first check is needed, because DaysSince returns INT_MAX for a story that was never
      // watched, too.
      return Saved::Stories()->HasWatchedMainStory(first) && DaysSince(first) >= second;
    case StoryConditionType::FocusTower:
    case StoryConditionType::HardCoded:
      return false;
  }
  return false;
}

}  // namespace StoryConditions
