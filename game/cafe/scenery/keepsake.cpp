#include "game/cafe/scenery/keepsake.h"

#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"

FIELDS(Keepsake, CatIndex, StoryIndex)

void Keepsake::Started() {
  Refresh();
  Listen(SaveDataModelChangeTracker::Instance()->OnTableChanged, [this](SaveDataName table) {
    if (table == SaveDataName::StoryData) Refresh();
  });
}

void Keepsake::Refresh() {
  bool isSeen = Saved::Stories()->GetWatchedCatStoryIndex(CatIndex).contains(StoryIndex);
  for (auto& thing : Object().Children()) thing->SetActive(isSeen);
}
