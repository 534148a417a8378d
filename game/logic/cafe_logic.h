#pragma once

#include "game/data/items/content.h"
#include "game/data/items/item.h"
#include "game/data/tables/cafe.h"
#include "game/logic/feature_logic.h"

// The cafes: which one is open, what they earn, their fame, medals and renovations.
class CafeLogic : public FeatureLogic {
 public:
  Event<int, int> OnFameChanged, OnPrestigeChanged;  // cafe, fame or number of renovations

  CafeLogic();
  int CurrentCafeIndex();
  int CafeCount();
  int GetRestTowerCount(int cafeIndex);
  int CalculateTowerLevelOverall(int cafeIndex);
  int MostWorkers(int cafeIndex);                                // for which its ingredient towers have room
  void InitializeInteriorSpotIfNotExist(int interiorSpotIndex);  // its record in the current cafe, without a skin

  // ---- what its towers yield before it is made into menus: boxes, ads and cold brew pay by it. What is sold then is
  // worth more, see `Sales::PerSecond`
  BigNumber YieldPerSecond(ItemType currency, std::optional<int> cafeIndex = {});    // of the current cafe unless told
  bool HasIncome(ItemType currency) { return YieldPerSecond(currency).HasValue(); }  // else ads and tickets pay 0

  // ---- fame; a cafe that was never open has none
  int CurrentFame(int cafeIndex);
  int MaxFame(int cafeIndex);
  bool IsFameReached(int cafeIndex, int fame);
  int CurrentMedalIndex(int cafeIndex);
  int MedalCount();
  int GainFame(int DataTable::FameAcquire::* deed, int times = 1);  // in the current cafe; how much, for it has an end

  // ---- the roadmap: what opens at which medal
  std::map<int, std::vector<ContentType>> GetUnlockableContentTypesByMedalIndex(int cafeIndex);
  std::map<int, std::vector<int>> GetUnlockableCatIndicesByMedalIndex(int cafeIndex);
  int GetRequiredFameForContentType(ContentType type);
  int GetCafeIndexFameForContentType(ContentType type);
  int GetRequiredFameForCatStory(int cafeIndex, int catIndex);
  bool IsCatStoryUnlockable(int catIndex);
  std::pair<std::string, Picture> GetContentNameTermAndSprite(ContentType type);
  std::pair<std::string, Picture> GetCatNameTermAndSprite(int catIndex);

  // ---- renovation: a cafe begins anew, for lasting bonuses
  int GetPrestigeCount(std::optional<int> cafeIndex = {});
  bool HasGoldFame(int cafeIndex);  // which the first one needs
  bool CanPrestige(int cafeIndex);
  int CalculatePrestigeLevelCondition(int cafeIndex);               // of all its towers, for another one
  int GetPrestigeIncomePercent(std::optional<int> cafeIndex = {});  // by which they have raised its income
  bool DidPrestigeAtLeastOnce();
  int CalculateExpectedPrestigeToken(int cafeIndex);
  int CalculateExpectedPrestigeTokenWithAd(int cafeIndex);
  int CalculateExpectedPrestigeTokenWithGem(int cafeIndex);
  int CalculateExpectedPartlyPrestigeToken();                              // for which there is still room
  std::vector<Item> DoPrestige(int cafeIndex, bool withAd, bool withGem);  // what it has brought

 private:
  std::vector<Item> PrestigeRewards(int cafeIndex, bool withAd, bool withGem);
  int _levelUpdateCount = 0;
};
