#pragma once

#include "game/data/items/item.h"

class TowerModel;

// What the towers of a cafe earn automatically. The counter shows it, and tickets pay it. Boxes, ads and cold brew pay
// less, by `CafeLogic::YieldPerSecond`.
namespace Sales {

BigNumber PerSecond(ItemType currency);  // coins or cheese, in the current cafe
BigNumber PerSecond(ItemType currency, int cafeIndex);
BigNumber PerSecondOf(const TowerModel& tower, int level);  // what one tower adds to that
BigNumber OfMenuTower(const TowerModel& tower);             // with the ingredients delivered to it
BigNumber OfBarista(int cafeIndex);                         // 0 without one

BigNumber PriceOfMenu(const TowerModel& menuTower, int menuIndex);
float CookingSpeed(int menuTowerIndex);
BigNumber PriceOfCoffee(int cafeIndex);                      // at the bar
BigNumber TipForCoffee(int cafeIndex, float secondsWaited);  // 0 if that was too long

BigNumber YieldOf(const TowerModel& tower, int level);  // per second, with all bonuses, before it is made into menus

}  // namespace Sales
