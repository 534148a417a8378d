#pragma once

#include "game/data/tables/story.h"

namespace StoryConditions {

// Whether the save shows that the condition was ever met. It does not show whether the player looked at a tower.
bool IsMet(const DataTable::StoryUnlockCondition& condition);

// Even if their condition is met, some main stories need another one before them, and a cat tells its stories in order.
bool HasItsTurn(const DataTable::StoryUnlockCondition& condition);

// Saves the time, for stories that wait for a later day.
void NoteWatched(int mainStoryIndex);

// Whether a main story has reached that line, now or earlier.
bool IsTold(int lineIndex);

}  // namespace StoryConditions
