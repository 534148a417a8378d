#pragma once

#include "game/data/items/item.h"

class TowerModel;

// What the towers of a cafe earn by themselves: the counter tells it, and tickets pay it. Boxes, ads and cold brew pay
// less, by `CafeLogic::YieldPerSecond`.
namespace Sales {

BigNumber PerSecond(ItemType currency);  // coins or cheese, in the current cafe
BigNumber PerSecond(ItemType currency, int cafeIndex);
BigNumber PerSecondOf(const TowerModel& tower, int level);  // what it adds to that
BigNumber OfMenuTower(const TowerModel& tower);             // with all that is delivered there
BigNumber OfBarista(int cafeIndex);                         // nothing without one

BigNumber PriceOfMenu(const TowerModel& menuTower, int menuIndex);
float CookingSpeed(int menuTowerIndex);
BigNumber PriceOfCoffee(int cafeIndex);                      // at the bar
BigNumber TipForCoffee(int cafeIndex, float secondsWaited);  // nothing after too long

BigNumber YieldOf(const TowerModel& tower, int level);  // per second, with all bonuses, before it is made into menus

}  // namespace Sales
