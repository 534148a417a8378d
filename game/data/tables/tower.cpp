/*
 * Lists the members of each row type of the tower tables by name; the methods that derive from
 * them are not listed.
 */
#include "game/data/tables/tower.h"

namespace DataTable {
FIELDS(Tower, Index, Type, Name, SkinType)
FIELDS(BuildOrder, BuildIndex, ParentBuildIndex, TowerIndex, TowerSubIndex, TargetTowerIndex, UnlockRecipe,
       RequireRecipeIndex, RequireRecipeLevel, BuildCostId, BuildCostAmount, CostId, CostAmount, IncomeId, IncomeAmount)
FIELDS(Worker, Index, CafeId, TowerIndex, TowerSubIndex, CostId, CostAmount)
FIELDS(PaidCheeseTowerLevel, Level, LevelUpGemCost)
}  // namespace DataTable
