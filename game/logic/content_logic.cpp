/*
 * Keeps a list of the contents that are still locked and raises an event when one opens. The
 * constructor fills the list, so whatever was open by then is never reported. Later checks, after
 * new fame or on request, test the list again, and Unlock takes a content off it.
 */
#include "game/logic/content_logic.h"

#include "game/data/data_container.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"

ContentLogic::ContentLogic() {
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, [this](ChangeEventType type, const std::any&) {
    if (type == ChangeEventType::Fame) CheckContentUnlock();
  });
  for (auto& [type, row] : DataContainer::Instance()->ContentUnlockDict)
    if (!IsContentUnlocked(type)) _lockedContents.push_back(type);
}

bool ContentLogic::IsContentUnlocked(ContentType type) {
  auto stories = Saved::Stories();
  if (type == ContentType::Showcase) return stories->HasWatchedMainStory(StoryId::Showcase);
  auto& row = DataContainer::Instance()->ContentUnlockDict.at(type);
  auto cafe = Saved::Cafes()->CafeModelDict.Find(row.UnlockCafeId);
  // A story index of 0 means that fame alone opens the content.
  if (row.UnlockMainStoryIndex == 0) return cafe && cafe->Fame >= row.UnlockFame;
  if (!stories->WatchedMainStoryIndexDict.contains(row.UnlockCafeId)) return false;

  // Within a running story, it opens when the player is past its line.
  int story = StoryOfLine(row.UnlockMainStoryIndex);
  auto isPast = [&](int line) { return StoryOfLine(line) == story && line > row.UnlockMainStoryIndex; };
  auto player = StoryManager::Instance();
  return (player->IsPlayingStory() && isPast(player->StoryIndex())) || isPast(stories->WatchingMainStoryIndex) ||
         stories->HasWatchedMainStory(story);
}

void ContentLogic::CheckContentUnlock() {
  // The loop runs over a copy because Unlock erases from the list itself.
  for (auto type : std::vector(_lockedContents))
    if (IsContentUnlocked(type)) Unlock(type);
}
void ContentLogic::Unlock(ContentType type) {
  // The erased count is 0 for a content already reported, so a second call stays silent.
  if (std::erase(_lockedContents, type)) OnContentUnlocked.Raise(type);
}
