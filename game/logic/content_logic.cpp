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
  auto stories = SaveDataContainer::Instance()->StoryDataModel();
  if (type == ContentType::Showcase) return stories->GetWatchedMainStoryIndexAllCafe().contains(StoryId::Showcase);
  auto& row = DataContainer::Instance()->ContentUnlockDict.at(type);
  auto cafe = SaveDataContainer::Instance()->CafeDataModel()->CafeModelDict.Find(row.UnlockCafeId);
  if (row.UnlockMainStoryIndex == 0) return cafe && cafe->Fame >= row.UnlockFame;
  if (!stories->WatchedMainStoryIndexDict.contains(row.UnlockCafeId)) return false;

  // A chapter is a hundred stories. Within a running one, it opens when the player is past the story.
  int chapter = row.UnlockMainStoryIndex / 100;
  auto isPast = [&](int story) { return story / 100 == chapter && story > row.UnlockMainStoryIndex; };
  auto player = StoryManager::Instance();
  return (player->IsPlayingStory() && isPast(player->StoryIndex())) || isPast(stories->WatchingMainStoryIndex) ||
         stories->GetWatchedMainStoryIndexAllCafe().contains(chapter * 100);
}

void ContentLogic::CheckContentUnlock() {
  for (auto type : std::vector(_lockedContents))
    if (IsContentUnlocked(type)) Unlock(type);
}
void ContentLogic::Unlock(ContentType type) {
  if (std::erase(_lockedContents, type)) OnContentUnlocked.Raise(type);
}
