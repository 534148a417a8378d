#pragma once

#include "game/data/tables/story.h"

// On a new day, several cats may have news. They write little by little, so players who come back later that day find
// something new, too.
namespace CatNews {

// Removes the posts that the cats write later from `due`.
void LeaveSomeForLater(std::vector<const DataTable::StoryUnlockCondition*>& due);

}  // namespace CatNews
