/*
 * Lists the columns of the showcase levels, which are keyed by level.
 */
#include "game/data/tables/showcase.h"

namespace DataTable {
FIELDS(ShowcaseLevel, Level, LevelUpGemCost, ShowcaseCapacity, ExtraProductionRate)
}  // namespace DataTable
