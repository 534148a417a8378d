/*
 * Lists the fields of masteries, keyed by index and then level.
 */
#include "game/data/tables/mastery.h"

namespace DataTable {
FIELDS(Mastery, Index, Level, RequireContent, LevelUpCondition, LevelUpCost, LevelUpTime, Param0, Param1, Param2,
       CountLocalKey)
}  // namespace DataTable
