#pragma once

#include "game/data/tables/story.h"

namespace StoryConditions {

// Whether the save shows that it was met, no matter when. That a tower was looked at leaves no trace.
bool IsMet(const DataTable::StoryUnlockCondition& condition);

// For those that wait for a later day.
void NoteWatched(int mainStoryIndex);

}  // namespace StoryConditions
