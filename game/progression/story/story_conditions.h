#pragma once

#include "game/data/tables/story.h"

namespace StoryConditions {

// Whether the save shows that it was met, no matter when. That a tower was looked at leaves no trace.
bool IsMet(const DataTable::StoryUnlockCondition& condition);

// Whatever has happened, some main stories need another one before them, and cats tell theirs one after the other.
bool HasItsTurn(const DataTable::StoryUnlockCondition& condition);

// For those that wait for a later day.
void NoteWatched(int mainStoryIndex);

// Whether a main story has come to that line, now or long ago.
bool IsTold(int lineIndex);

}  // namespace StoryConditions
