#pragma once

#include "game/data/tables/skin.h"

namespace DataTable {
ENUM(TowerType, All, Ingredient, Menu, Rest, Drip, Misc)

struct Tower : Row {
  int Index = 0;  // the ten-thousands are the type
  TowerType Type{};
  std::string Name;
  DataTable::SkinType SkinType{};

  int GetKey() { return Index; }
};

// The towers of each cafe in the order in which they can be built. Costs and incomes are those of level 1: the amount
// is the mantissa of a big number, the id its exponent.
struct BuildOrder : Row {
  int BuildIndex = 0;        // the thousands are the cafe
  int ParentBuildIndex = 0;  // must be built first; -1: none
  int TowerIndex = 0, TowerSubIndex = 0;
  int TargetTowerIndex = 0;  // the menu tower that an ingredient tower supplies
  int UnlockRecipe = 0;
  int RequireRecipeIndex = 0, RequireRecipeLevel = 0;
  int BuildCostId = 0;
  double BuildCostAmount = 0;
  int CostId = 0;
  double CostAmount = 0;
  int IncomeId = 0;
  double IncomeAmount = 0;

  int CafeId() const { return BuildIndex / 1000; }
  BigNumber BuildCost() const { return {BuildCostAmount, BuildCostId}; }
  int GetKey() { return BuildIndex; }
};

// What a worker of an ingredient tower costs.
struct Worker : Row {
  int Index = 0;
  int CafeId = 0, TowerIndex = 0, TowerSubIndex = 0;
  int CostId = 0;
  double CostAmount = 0;

  int GetKey() { return Index; }
};

struct PaidCheeseTowerLevel : Row {
  int Level = 0;
  int LevelUpGemCost = 0;  // to the next level

  int GetKey() { return Level; }
};
}  // namespace DataTable

// The towers that the rules refer to.
namespace TowerId {
constexpr int Water = 10000;
constexpr int Milk = 10001;
constexpr int Cheese = 10004;
constexpr int ShotMachine = 20000;
constexpr int Drip = 40000;  // the coffee bar
constexpr int Dutch = 50000;
}  // namespace TowerId

constexpr DataTable::TowerType KindOfTower(int towerIndex) { return DataTable::TowerType(towerIndex / 10000); }
constexpr int FirstTowerOfKind(DataTable::TowerType kind) { return static_cast<int>(kind) * 10000; }

// Seats are numbered within their cafe.
constexpr int FirstSeatOfCafe(int cafeIndex) { return cafeIndex * 1000; }
constexpr int SeatOfDripTower(int cafeIndex) { return FirstSeatOfCafe(cafeIndex) + 300; }
constexpr int PlaceOfSeat(int seat) { return seat % 1000; }
