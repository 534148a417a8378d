#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(OnboardingMission, CatbookLike, ChangeSignBoard, ClearSuddenQuest, DoBeanPackaging, DoLogin, DoRoasting,
     DoSpecialOrder, GetDutch, GetFreeGem, GetFreePresent, GetMagician, GetManager, GetMedal, GetMouseCoin, GetTipBox,
     HireWorker, InteriorGacha, MakeDrip, ManagerGacha, PhotoAppLike, OpenNewCafe, PlayManager, PlayWorker, PutManager,
     SetShowcase, SharePhoto, TakePhotoAny, TouchManagerButton, UpgradeManager, UpgradeManyTower, UpgradeRecipe,
     UploadPhotoAppFeed, WakeUpWorker, WatchSpecialStory)

// A mission of the player's first days.
struct OnboardingQuest : Row {
  using Type = OnboardingMission;

  int Chapter = 0;  // the day that opens it
  int Order = 0;
  int QuestIndex = 0;  // the thousands are the day that lists it
  Type QuestType{};
  int Condition_0 = 0;  // how many; for UpgradeManyTower the level of each tower
  int Condition_1 = 0, Condition_2 = 0, Condition_3 = 0, Condition_4 = 0;
  ItemType RewardType_0{}, RewardType_1{};
  int RewardAmount_0 = 0, RewardAmount_1 = 0;
  int RewardIndex_0 = 0, RewardIndex_1 = 0;

  std::vector<int> Conditions;  // all but the first
  std::vector<::Item> Rewards;
  int GetKey();
  int Day() const { return QuestIndex / 1000; }
  int Target() const { return QuestType == Type::UpgradeManyTower ? std::ssize(Conditions) : Condition_0; }
};

struct OnboardingQuestType : Row {
  OnboardingQuest::Type QuestType{};
  bool IsAccumulable = false;  // also counts before its day opens

  OnboardingQuest::Type GetKey() { return QuestType; }
};

// The final rewards of the days; `OnboardingQuestRewardConfig` says which.
struct OnboardingQuestReward : Row {
  int Key = 0;
  ItemType RewardType{};
  int RewardAmount = 0, RewardIndex = 0;
  bool IsHighlightedLevel = false;  // unused

  std::optional<::Item> Reward;
  int GetKey();
};
}  // namespace DataTable
