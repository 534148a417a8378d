#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(MainQuestType, DoResearch, BuildTower, HireWorker, MakeDrip, SellShowcase, GetMouseCoin, SeeCoinAd, UpgradeTower,
     UpgradeAny, GetTipBox, GetMagician, TakePhoto, WakeUpWorker, ClearSuddenQuest, OpenCafe)

// The quests of a cafe follow one another by `Order`, from 1.
// Conditions: BuildTower names cafe, tower and sub-index, UpgradeTower also the level; the others ask for a number or,
// for DoResearch and OpenCafe, name a recipe or cafe.
struct MainQuest : Row {
  int CafeId = 0, Order = 0;
  int QuestIndex = 0;  // unique across all cafes
  int CurrentExp = 0;  // unused
  MainQuestType QuestType{};
  double Condition_0 = 0, Condition_1 = 0, Condition_2 = 0, Condition_3 = 0;
  ItemType RewardType_0{}, RewardType_1{};
  int RewardAmount_0 = 0, RewardAmount_1 = 0;
  int RewardIndex_0 = 0, RewardIndex_1 = 0;

  std::vector<::Item> Rewards;
  int GetKey();
  int GetSecondKey() { return Order; }
};

// An order that a cat places for a party.
struct SpecialOrderQuest : Row {
  int QuestIndex = 0;
  int CatIndex = 0, StoryIndex = 0, CatBookIndex = 0;
  int RecipeIndex_0 = 0, RecipeAmount_0 = 0;
  int RecipeIndex_1 = 0, RecipeAmount_1 = 0;

  int GetKey() { return QuestIndex; }
};
}  // namespace DataTable

// Counted from 0 within the quest's cafe.
constexpr int PlaceOfMainQuest(int questIndex) { return questIndex % 1000; }
