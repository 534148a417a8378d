#pragma once

#include "game/data/tables/quest.h"

// The quest shown in the bar of the home screen. QuestManager has the chain of each cafe.
namespace QuestOnShow {

// A quest of another cafe that can be done here, else the current one, else the next tower of a grown floor, for which
// the map calls the player back, else null.
const DataTable::MainQuest* Get();
const DataTable::MainQuest* FromElsewhere();  // only the first of these, or null
bool IsRewardWaitingElsewhere();              // for a tower that has been built

}  // namespace QuestOnShow
