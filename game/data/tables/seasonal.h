#pragma once

#include "game/data/tables/row.h"

// A seasonal event is a dice game: tickets from missions buy throws, three ingredients make a menu.
namespace DataTable {
ENUM(SeasonalMissionType, Login, SellProduct, MakeDrip, CollectTipOrDutch, WatchAd, SharePhoto, GetPhotoReward,
     Roasting, Gacha, BeanPackaging)
ENUM(SeasonalProductType, Ingredient, Menu)

// When a season runs, in the time zone of `ServerClock::DateTimePstNow`. A chart of the game server.
struct SeasonalEvent : Row {
  int SeasonIndex = 0;
  std::optional<std::string> StartDate, EndDate;  // yyyyMMddHHmmss

  DateTime StartDateTime, EndDateTime;
  int GetKey();
};

struct SeasonalDice : Row {
  int SeasonIndex = 0;
  int DiceIndex = 0;  // die × 10 + face, both from 1
  int DiceFace = 0;   // unused
  ::ItemType ItemType{};
  int ItemAmount = 0, ItemIndex = 0;
  std::string BackgroundColor;  // unused

  DataTable::Item Item;
  int GetKey();
  int GetSecondKey() { return DiceIndex; }
};

struct SeasonalMission : Row {
  using Type = SeasonalMissionType;

  int SeasonIndex = 0;
  int Index = 0;  // 10000 to 19999 are reset each day
  int Order = 0;
  Type MissionType{};
  int MissionTypeParam = 0;  // unused
  int MissionGoal = 0;
  bool IsDailyMission = false;  // only shown
  int RewardTicketCount = 0;

  int GetKey() { return SeasonIndex; }
  int GetSecondKey() { return Index; }
};

struct SeasonalPassReward : Row {
  int SeasonIndex = 0, Level = 0;
  ItemType FreeRewardType{}, PaidRewardType{};
  int FreeRewardAmount = 0, PaidRewardAmount = 0;
  int FreeRewardIndex = 0, PaidRewardIndex = 0;
  bool IsHighlightedLevel = false;  // shown as the next goal

  std::optional<::Item> FreeReward, PaidReward;
  int GetKey();
  int GetSecondKey() { return Level; }
};

struct SeasonalProduct : Row {
  using SeasonalProductType = DataTable::SeasonalProductType;

  int SeasonIndex = 0, Index = 0;
  SeasonalProductType Type{};
  std::string Color;  // of the liquid

  int GetKey() { return SeasonIndex; }
  int GetSecondKey() { return Index; }
};

struct SeasonalRecipe : Row {
  int SeasonIndex = 0, Index = 0;
  int Ingredient0 = 0, Ingredient1 = 0, Ingredient2 = 0;

  std::vector<int> Ingredients;  // sorted
  int GetKey();
  int GetSecondKey() { return Index; }
};
}  // namespace DataTable
