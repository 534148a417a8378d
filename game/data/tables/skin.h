#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(SkinCategory, Character, Interior, Tower, FunctionalObject)
ENUM(SkinType, None, Worker, Wallpaper, Tile, Floor, Window, CoffeeTable, SubTable, Espresso, Oven, Blender, Icecream,
     DripCoffee, TipBox, CheeseTruck)
ENUM(SkinAcquisitionType, None, EventPass, CafePass, InviteFriend, Attendance, BeanCard, ManagerCount, MaxFame, Buy,
     LevelUp, SeasonalEvent, Package, Onboarding, Remodeling, Gacha, CheeseTruck)

struct Skin : Row {
  int Index = 0;
  SkinCategory Category{};
  SkinType Type{};
  SkinAcquisitionType AcquisitionType{};
  int AcquisitionTypeParam = 0;       // the product of a package, the season of an event, else a number to show
  int ShopSellByDateIndex = 0;        // offered in this time only; 0: always
  bool IsFreeRewardInSeason = false;  // in that time the event gives it, not the shop
  bool CanPurchaseAfterSellDate = false;
  int GemPrice = 0;  // after that time

  int GetKey() { return Index; }
};

// A place in a cafe that can have a skin.
struct InteriorSpot : Row {
  int Index = 0;
  int Cafe = 0, Order = 0;
  SkinType Type{};

  int GetKey() { return Index; }
};

// The interior skins that can be drawn.
struct InteriorPercentage : Row {
  int Index = 0;
  std::string Text;         // the chance as the player reads it
  uint32_t Percentage = 0;  // weight

  int GetKey() { return Index; }
};
}  // namespace DataTable

// The skins that the rules refer to.
namespace SkinId {
constexpr int HardHats = 10014;
constexpr int MintBar = 200000;
constexpr int CheeseTruckLevel5 = 400000;
constexpr int CheeseTruckLevel10 = 400001;
}  // namespace SkinId
