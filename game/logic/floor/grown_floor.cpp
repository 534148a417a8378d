/*
 * Finds the next tower of a cafe and judges whether it is worth going there to build it. IsCalling
 * and IsInReach both start from TowerToPay, so a tower without a known recipe counts for neither.
 * The results are worked out from the save at each call.
 */
#include "game/logic/floor/grown_floor.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

// The result points into the build order table: it is the first order of this cafe, in table
// order, whose index is not among the built ones.
const DataTable::BuildOrder* GrownFloor::NextTower(int cafeIndex) {
  auto cafe = Saved::Cafes()->CafeModelDict.Find(cafeIndex);
  if (!cafe || cafe->TerrainStage == 0) return nullptr;
  auto& built = Saved::Towers()->BuildIndexes;
  for (auto& [index, order] : DataContainer::Instance()->BuildOrderDict)
    if (order.CafeId() == cafeIndex && std::ranges::find(built, index) == built.end()) return &order;
  return nullptr;
}

namespace {
// The next tower, if the player knows how to use it.
const DataTable::BuildOrder* TowerToPay(int cafeIndex) {
  auto next = GrownFloor::NextTower(cafeIndex);
  return next && GameLogic::Recipe().HasRecipeFor(*next) ? next : nullptr;
}
}  // namespace

bool GrownFloor::IsCalling(int cafeIndex) {
  auto next = TowerToPay(cafeIndex);
  if (!next) return false;
  auto& coldBrew = GameLogic::GetDutchTowerLogic(cafeIndex);
  if (coldBrew.IsDutchFull()) return true;
  // The waiting coins must be brought up to date before they are added: 300 saved and 200 waiting
  // pay for a tower that costs 500.
  coldBrew.RefreshElapseTimeAndReward();
  return Saved::Cafes()->CafeModelDict.Find(cafeIndex)->Coin + coldBrew.CoinReward >= next->BuildCost();
}

// Counts saved coins and a day of sales, but not the cold brew.
bool GrownFloor::IsInReach(int cafeIndex) {
  constexpr double aDay = 24 * 60 * 60;
  auto next = TowerToPay(cafeIndex);
  return next &&
         Saved::Cafes()->CafeModelDict.Find(cafeIndex)->Coin + Sales::PerSecond(ItemType::Coin, cafeIndex) * aDay >=
             next->BuildCost();
}

bool GrownFloor::IsWorthAVisit(int cafeIndex) {
  return cafeIndex != SceneControl::CurrentCafeIndex() && IsCalling(cafeIndex);
}

bool GrownFloor::IsAnyWorthAVisit() {
  return std::ranges::any_of(Saved::Cafes()->CafeModelDict, IsWorthAVisit, &CafeModel::Index);
}
