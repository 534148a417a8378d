/*
 * Works out what a cafe earns per second once the yield of its towers is sold as menus and coffee.
 * A menu tower's yield is joined by that of the ingredient towers that target it, then multiplied
 * by the average worth of the menus it cooks. PerSecond adds up these sums and the barista's
 * coffee, while PerSecondOf gives the share of one tower. Nothing is stored, so each call follows
 * the current save, skills and buffs.
 */
#include "game/logic/floor/sales.h"

#include "game/data/data_container.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

namespace {

using DataTable::TowerType;

BigNumber YieldOf(const TowerModel& tower) { return Sales::YieldOf(tower, tower.Level); }

float CookTimeOf(int menuIndex) { return DataContainer::Instance()->ProductDict.Find(menuIndex)->CookTime; }

template <class F>
BigNumber SumOfTowers(int cafeIndex, TowerType kind, F amountOf) {
  BigNumber sum;
  for (auto& tower : Saved::Towers()->TowerModelDict)
    if (tower.CafeIndex == cafeIndex && KindOfTower(tower.TowerIndex) == kind) sum += amountOf(tower);
  return sum;
}

// The factor by which the recipe, skills and the band raise the yield of the towers.
double WorthOf(int menuIndex, int cafeIndex) {
  auto skills = SkillManager::Instance();
  double worth = GameLogic::Buff().JazzPriceFactor(cafeIndex);
  if (int level = Saved::Recipes()->GetRecipeLevel(menuIndex); level > 0)
    worth *= DataContainer::Instance()->RecipeLevelDict.Find(level)->Multiplier;
  int category = static_cast<int>(CategoryOfRecipe(menuIndex));
  for (auto [skill, parameter] : {std::pair(SkillType::AddMenuSellPrice, menuIndex),
                                  {SkillType::MultiplyMenuSellPrice, menuIndex},
                                  {SkillType::AddMenuCategorySellPrice, category},
                                  {SkillType::MultiplyMenuCategorySellPrice, category}})
    worth *= skills->GetOverallSkillValue(skill, parameter, cafeIndex);
  return worth;
}

// The average of all menus that such a tower cooks, one after another. 0 if it cannot cook any.
double WorthOfMenus(int menuTowerIndex, int cafeIndex) {
  double worth = 0, seconds = 0;
  for (int menu : GameLogic::Recipe().CalculateAvailableRecipes(menuTowerIndex, cafeIndex)) {
    worth += WorthOf(menu, cafeIndex) * CookTimeOf(menu);
    seconds += CookTimeOf(menu);
  }
  return seconds > 0 ? worth / seconds * Sales::CookingSpeed(menuTowerIndex) : 0;
}

BigNumber YieldOfMenu(const TowerModel& menuTower) {
  return YieldOf(menuTower) + SumOfTowers(menuTower.CafeIndex, TowerType::Ingredient, [&](auto& tower) {
           return tower.TargetTowerIndex == menuTower.TowerIndex ? YieldOf(tower) : BigNumber();
         });
}

}  // namespace

BigNumber Sales::PerSecond(ItemType currency) { return PerSecond(currency, GameLogic::Cafe().CurrentCafeIndex()); }

BigNumber Sales::PerSecond(ItemType currency, int cafeIndex) {
  // Cheese is not sold, so its raw yield is the answer.
  if (currency == ItemType::MouseCoin) return GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin, cafeIndex);
  return OfBarista(cafeIndex) + SumOfTowers(cafeIndex, TowerType::Menu, OfMenuTower);
}

// The level may differ from the tower's own, which shows what an upgrade would bring. An
// ingredient tower earns through the menu tower it targets, and 0 if the cafe has none. Its effect
// on the price of coffee is not included.
BigNumber Sales::PerSecondOf(const TowerModel& tower, int level) {
  auto yield = YieldOf(tower, level);
  auto kind = KindOfTower(tower.TowerIndex);
  if (kind == TowerType::Menu) return yield * WorthOfMenus(tower.TowerIndex, tower.CafeIndex);
  if (kind != TowerType::Ingredient) return yield;
  return SumOfTowers(tower.CafeIndex, TowerType::Menu, [&](auto& buyer) {
    if (buyer.TowerIndex != tower.TargetTowerIndex) return BigNumber();
    return yield * WorthOfMenus(buyer.TowerIndex, tower.CafeIndex);
  });
}

BigNumber Sales::OfMenuTower(const TowerModel& tower) {
  return YieldOfMenu(tower) * WorthOfMenus(tower.TowerIndex, tower.CafeIndex);
}

// A barista serves each guest at once, which earns the best tip.
BigNumber Sales::OfBarista(int cafeIndex) {
  constexpr double comingAndDrinking = 6;  // seconds
  if (!GameLogic::Shop().HasBarista()) return {};
  // Each drip tower sells one coffee per round: at a price of 100, a tip multiplier of 0.5 and a
  // cook time of 4 seconds, that is 150 / 10 = 15 per second.
  double withTip = 1 + DataContainer::Instance()->BrewingConfig.ResultPerfectMultiply;
  return SumOfTowers(cafeIndex, TowerType::Drip, [=](auto&) { return PriceOfCoffee(cafeIndex); }) *
         (withTip / (comingAndDrinking + CookTimeOf(TowerId::Drip)));
}

// A portion is worth the yield of its whole cook time: yield 5, worth 2 and 10 seconds make 100.
// Cooking speed is left out, since it changes how often a menu sells and not its price.
BigNumber Sales::PriceOfMenu(const TowerModel& menuTower, int menuIndex) {
  return YieldOfMenu(menuTower) * (WorthOf(menuIndex, menuTower.CafeIndex) * CookTimeOf(menuIndex));
}

float Sales::CookingSpeed(int menuTowerIndex) {
  return static_cast<float>(
      SkillManager::Instance()->GetOverallSkillValue(SkillType::IncreaseMenuTowerSpeed, menuTowerIndex));
}

// Based on the raw yield, not on PerSecond, which includes the barista and would call this again
// without end. The mastery value is a percentage, so 150 means 1.5 times.
BigNumber Sales::PriceOfCoffee(int cafeIndex) {
  double percent = Saved::Masteries()->GetMasteryValue(MasteryId::HandDrip);
  return GameLogic::Cafe().YieldPerSecond(ItemType::Coin, cafeIndex) *
         DataContainer::Instance()->BrewingConfig.DripCoffeePriceMultiplier * (percent / 100) *
         GameLogic::Buff().JazzPriceFactor(cafeIndex);
}

// The tip comes on top of the price. Both limits are exclusive: with 5 and 10 seconds, a wait of
// exactly 5 earns the good tip and one of 10 nothing.
BigNumber Sales::TipForCoffee(int cafeIndex, float secondsWaited) {
  auto& config = DataContainer::Instance()->BrewingConfig;
  if (secondsWaited < config.ResultPerfectSecond) return PriceOfCoffee(cafeIndex) * config.ResultPerfectMultiply;
  if (secondsWaited < config.ResultGoodSecond) return PriceOfCoffee(cafeIndex) * config.ResultGoodMultiply;
  return {};
}

// Workers enter through Make and the level through the formula, so a yield at another level can be
// asked for without touching the tower.
BigNumber Sales::YieldOf(const TowerModel& tower, int level) {
  auto logic = TowerLogic::Make(tower.TowerIndex, tower.WorkerCount);
  auto base = TowerLogic::GetBaseIncome(tower.CafeIndex, tower.TowerIndex, tower.TowerSubIndex);
  return logic->CalculateFinalIncome(tower.CafeIndex, logic->ExecuteIncomeFormula(tower.CafeIndex, base, level));
}
