/*
 * Checks how TowerLogic scales income and cost by level, workers and renovations. Where exact
 * results are expected the balance values are overwritten first, while the test of rising income
 * takes its amounts from the build orders in the data.
 */
#include "game/logic/floor/tower_logic.h"

#include "tests/rule_test.h"

namespace {

struct TowerLogicTest : RuleTest {};

TEST_F(TowerLogicTest, GrowsWithEachLevel) {
  auto& growth = DataContainer::Instance()->BalanceConfigDict.at(0);
  growth.TowerIncomeMultiply = growth.RestTowerIncomeMultiply = 1.07;
  growth.TowerCostMultiply = growth.RestTowerCostMultiply = 1.15;
  for (int tower : {10000, 20000, 30000, 40000}) {
    SCOPED_TRACE(tower);
    auto logic = TowerLogic::Make(tower, 1);
    for (int level : {1, 2, 20}) {
      // Level 1 leaves the base as it is, since the power is level - 1. At level 20 income is 10 *
      // 1.07^19, about 36, and cost about 142, so the mantissa alone can be compared.
      EXPECT_NEAR(logic->ExecuteIncomeFormula(0, {10, 9}, level).Mantissa, 10 * std::pow(1.07, level - 1), 1e-9);
      EXPECT_NEAR(logic->ExecuteCostFormula(0, {10, 9}, level).Mantissa, 10 * std::pow(1.15, level - 1), 1e-9);
    }
  }
}

TEST_F(TowerLogicTest, EachLevelShowsAHigherIncome) {
  for (auto& [index, order] : DataContainer::Instance()->BuildOrderDict) {
    if (order.IncomeAmount == 0) continue;
    auto logic = TowerLogic::Make(order.TowerIndex, 1);
    BigNumber before;
    for (int level = 1; level <= 40; level++) {
      auto income = logic->ExecuteIncomeFormula(order.CafeId(), {order.IncomeAmount, order.IncomeId}, level);
      EXPECT_GT(income, before) << index << ", level " << level;
      before = income;
    }
  }
}

TEST_F(TowerLogicTest, EarnsMoreByMiceAndRenovations) {
  auto& config = DataContainer::Instance()->Config;
  config.IncomeBuffPerPrestige = 20;
  config.MaxIncomeBuffPerPrestige = 200;
  config.WorkerIncomeMultiplyFactor = 0.25;
  auto incomeOf = [](int tower, int workers) {
    return TowerLogic::Make(tower, workers)->CalculateFinalIncome(0, {100, 9}).Mantissa;
  };
  auto cafe = Saved::CurrentCafe();
  // Renovations add 20 percent apiece: 1 gives 1.2 and 10 give 3. Twelve would give 3.4, but the
  // cap of 200 percent holds them at 3. The rows must ascend, because the count is just raised
  // between them.
  for (auto [renovations, factor] : {std::pair(0, 1.), {1, 1.2}, {10, 3.}, {12, 3.}}) {
    SCOPED_TRACE(renovations);
    while (cafe->PrestigeCount < renovations) cafe->AddPrestigeCount();
    EXPECT_NEAR(incomeOf(10000, 1), 100 * factor, 1e-4);
    // Workers after the first add a quarter each: three give 1 + 2 * 0.25 = 1.5, hence 150.
    EXPECT_NEAR(incomeOf(10000, 3), 150 * factor, 1e-4);
    EXPECT_NEAR(incomeOf(20000, 1), 100 * factor, 1e-4);
    EXPECT_EQ(incomeOf(30000, 1), 100);
    EXPECT_EQ(incomeOf(40000, 1), 100);
  }
}

}  // namespace
