#pragma once

#include "game/data/data_container.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"

// Marks all main stories as seen: none interrupts the test, and the objects that they add are there.
inline void SeeAllStories() {
  for (auto& [key, story] : DataContainer::Instance()->StoryInfoDict.at(DataTable::StoryType::MainStory)) {
    Saved::Stories()->AddUnlockedMainStoryIndex(story.StoryIndex);
    Saved::Stories()->AddWatchedMainStoryIndex(story.StoryIndex);
  }
}
