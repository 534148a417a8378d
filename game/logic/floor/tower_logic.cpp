/*
 * Works out what a tower costs and earns at a given level. Base amounts come from the build order
 * table, a growth formula raises them to the level, and CalculateFinalIncome multiplies in the
 * bonuses. Subclasses change the growth factors or the bonuses, so the class picked by Make
 * decides the result. Nothing is cached: each call reads the tables, skills and renovations as
 * they are then.
 */
#include "game/logic/floor/tower_logic.h"

#include "game/data/data_container.h"
#include "game/foundation/utilities.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"

namespace {
// Throws if the table lacks the tower, so callers can use the row unchecked.
const DataTable::BuildOrder& RowOf(int cafeIndex, int towerIndex, int towerSubIndex) {
  if (auto row = DataContainer::Instance()->GetBuildOrder(cafeIndex, towerIndex, towerSubIndex)) return *row;
  throw std::out_of_range(fmt::format("cafe {} has no tower {} ({})", cafeIndex, towerIndex, towerSubIndex));
}

double SkillValue(SkillType type, int towerIndex, int cafeIndex) {
  return SkillManager::Instance()->GetOverallSkillValue(type, towerIndex, cafeIndex);
}
}  // namespace

std::unique_ptr<TowerLogic> TowerLogic::Make(int towerIndex, int workerCount) {
  switch (KindOfTower(towerIndex)) {
    case DataTable::TowerType::Ingredient:
      return std::make_unique<IngredientTowerLogic>(towerIndex, workerCount);
    case DataTable::TowerType::Menu:
      return std::make_unique<MenuTowerLogic>(towerIndex);
    case DataTable::TowerType::Rest:
      return std::make_unique<RestTowerLogic>(towerIndex);
    // Other kinds get the plain class, whose income has no bonuses.
    default:
      return std::make_unique<TowerLogic>(towerIndex);
  }
}

BigNumber TowerLogic::GetBaseCost(int cafeIndex, int towerIndex, int towerSubIndex) {
  auto& row = RowOf(cafeIndex, towerIndex, towerSubIndex);
  return {row.CostAmount, row.CostId};
}

BigNumber TowerLogic::GetBaseIncome(int cafeIndex, int towerIndex, int towerSubIndex) {
  auto& row = RowOf(cafeIndex, towerIndex, towerSubIndex);
  return {row.IncomeAmount, row.IncomeId};
}

// Small incomes are whole numbers, and might not grow, so each level adds at least one coin.
BigNumber TowerLogic::ExecuteIncomeFormula(int cafeIndex, const BigNumber& baseIncome, int level) const {
  auto growth = IncomeGrowth(DataContainer::Instance()->BalanceConfigDict.at(cafeIndex));
  // Base 5 with growth 1.1 at level 3 gives 7, as 5 + 2 beats 6.05; base 100 gives 121 against
  // 102.
  return std::max(baseIncome * Utilities::Pow(growth, level - 1), baseIncome + BigNumber(level - 1, 0));
}

BigNumber TowerLogic::ExecuteCostFormula(int cafeIndex, const BigNumber& baseCost, int level) const {
  // At level 1 the exponent is 0, which leaves the base cost.
  return baseCost * Utilities::Pow(CostGrowth(DataContainer::Instance()->BalanceConfigDict.at(cafeIndex)), level - 1);
}

BigNumber MenuTowerLogic::CalculateFinalIncome(int cafeIndex, const BigNumber& income) const {
  // 50 percent becomes the factor 1.5.
  float renovations = GameLogic::Cafe().GetPrestigeIncomePercent(cafeIndex) / 100.f + 1;
  return income * SkillValue(SkillType::AddTowerSellPrice, _towerIndex, cafeIndex) *
         SkillValue(SkillType::MultiplyTowerSellPrice, _towerIndex, cafeIndex) * renovations;
}

BigNumber IngredientTowerLogic::CalculateFinalIncome(int cafeIndex, const BigNumber& income) const {
  // One worker gives 1; with a configured 0.5, three give 2.
  double workers = DataContainer::Instance()->Config.WorkerIncomeMultiplyFactor * (_workerCount - 1) + 1;
  double efficiency = SkillValue(SkillType::AddWorkerEfficiency, 0, cafeIndex);
  return MenuTowerLogic::CalculateFinalIncome(cafeIndex, income * workers * efficiency);
}

BigNumber RestTowerLogic::CalculateFinalIncome(int cafeIndex, const BigNumber& income) const {
  // Renovations do not count here, unlike for menu towers.
  return income * SkillValue(SkillType::AddRestTowerIncome, _towerIndex, cafeIndex);
}
