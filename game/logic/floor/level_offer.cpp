/*
 * Picks how many levels an upgrade button sells and what they cost. The price of one level comes
 * first, since the choice of a larger step is measured against it.
 */
#include "game/logic/floor/level_offer.h"

#include "game/logic/cafe_logic.h"
#include "game/logic/floor/tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_model.h"
#include "game/save/save_data_container.h"

LevelOffer::LevelOffer(const TowerModel& tower) {
  auto& coins = Saved::CurrentCafe()->Coin;
  int tickets = Saved::Resources()->CoinDiscountTicket;
  Price = PriceOf(tower, 1, tickets);
  // The gap between the exponents of coins and price decides: 1 lets the step of 10 be tried, 2
  // also that of 100. The larger one wins if it can be paid.
  int wealth = GameLogic::Cafe().GetPrestigeCount() > 0 ? coins.Exponent - Price.Exponent : 0;
  for (auto [levels, minimum] : {std::pair(10, 1), {100, 2}}) {
    if (wealth < minimum) break;
    if (auto total = PriceOf(tower, levels, tickets); total <= coins) {
      Levels = levels;
      Price = total;
    }
  }
  FullPrice = PriceOf(tower, Levels, 0);
}

std::string LevelOffer::StepText() const { return Levels > 1 ? fmt::format(" +{}", Levels) : ""; }

BigNumber LevelOffer::PriceOf(const TowerModel& tower, int levels, int tickets) {
  auto logic = TowerLogic::Make(tower.TowerIndex, tower.WorkerCount);
  auto base = TowerLogic::GetBaseCost(tower.CafeIndex, tower.TowerIndex, tower.TowerSubIndex);
  BigNumber total;
  for (int i = 0; i < levels; i++) {
    auto cost = logic->ExecuteCostFormula(tower.CafeIndex, base, tower.Level + i);
    // Tickets go to the first levels: 3 tickets on 10 levels discount three and leave seven at the
    // normal cost.
    total += i < tickets ? TowerLogic::CalculateDiscountedCost(cost) : TowerLogic::CalculateFinalCost(cost);
  }
  return total;
}
