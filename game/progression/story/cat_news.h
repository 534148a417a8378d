#pragma once

#include "game/data/tables/story.h"

// On a new day several cats may have something to tell. They do so bit by bit, so that whoever comes back later that
// day finds something new, too.
namespace CatNews {

// Takes out of what is due the posts that are not written yet.
void LeaveSomeForLater(std::vector<const DataTable::StoryUnlockCondition*>& due);

}  // namespace CatNews
