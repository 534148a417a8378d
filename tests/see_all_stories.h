#pragma once

#include "game/data/data_container.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"

// Then no main story comes between, and what they leave behind is there.
inline void SeeAllStories() {
  for (auto& [key, story] : DataContainer::Instance()->StoryInfoDict.at(DataTable::StoryType::MainStory)) {
    Saved::Stories()->AddUnlockedMainStoryIndex(story.StoryIndex);
    Saved::Stories()->AddWatchedMainStoryIndex(story.StoryIndex);
  }
}
