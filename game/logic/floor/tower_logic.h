#pragma once

#include "game/data/tables/config.h"

// What a tower costs and earns. Its kind, the ten-thousands of its index, decides the class.
class TowerLogic {
 public:
  explicit TowerLogic(int towerIndex) : _towerIndex(towerIndex) {}
  virtual ~TowerLogic() = default;
  static std::unique_ptr<TowerLogic> Make(int towerIndex, int workerCount);

  static BigNumber GetBaseCost(int cafeIndex, int towerIndex, int towerSubIndex);
  static BigNumber GetBaseIncome(int cafeIndex, int towerIndex, int towerSubIndex);  // per second

  BigNumber ExecuteIncomeFormula(int cafeIndex, const BigNumber& baseIncome, int level) const;
  BigNumber ExecuteCostFormula(int cafeIndex, const BigNumber& baseCost, int level) const;       // of the next level
  virtual BigNumber CalculateFinalIncome(int, const BigNumber& income) const { return income; }  // with all bonuses
  static BigNumber CalculateFinalCost(const BigNumber& cost) { return cost; }                    // no bonus lowers it
  static BigNumber CalculateDiscountedCost(const BigNumber& cost) { return cost * 0.9; }  // with a discount ticket

 protected:
  // The factors by which income and cost grow with each level.
  virtual double IncomeGrowth(const DataTable::BalanceConfig& balance) const { return balance.TowerIncomeMultiply; }
  virtual double CostGrowth(const DataTable::BalanceConfig& balance) const { return balance.TowerCostMultiply; }

  int _towerIndex;
};

class MenuTowerLogic : public TowerLogic {
 public:
  using TowerLogic::TowerLogic;
  BigNumber CalculateFinalIncome(int cafeIndex, const BigNumber& income) const override;
};

class IngredientTowerLogic : public MenuTowerLogic {
 public:
  IngredientTowerLogic(int towerIndex, int workerCount) : MenuTowerLogic(towerIndex), _workerCount(workerCount) {}
  BigNumber CalculateFinalIncome(int cafeIndex, const BigNumber& income) const override;

 private:
  int _workerCount;
};

// Earns mouse coins.
class RestTowerLogic : public TowerLogic {
 public:
  using TowerLogic::TowerLogic;
  BigNumber CalculateFinalIncome(int cafeIndex, const BigNumber& income) const override;

 protected:
  double IncomeGrowth(const DataTable::BalanceConfig& balance) const override {
    return balance.RestTowerIncomeMultiply;
  }
  double CostGrowth(const DataTable::BalanceConfig& balance) const override { return balance.RestTowerCostMultiply; }
};
