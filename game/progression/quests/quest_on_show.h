#pragma once

#include "game/data/tables/quest.h"

// What the bar of the home screen asks for. The chain of each cafe is the QuestManager's.
namespace QuestOnShow {

// That of another cafe which can be done here, else the current one, else the next tower of a grown floor, for which
// the map calls the player back. Or none.
const DataTable::MainQuest* Get();
const DataTable::MainQuest* FromElsewhere();  // only the first of these
bool IsRewardWaitingElsewhere();              // for a tower that was built

}  // namespace QuestOnShow
