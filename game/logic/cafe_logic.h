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
  int MostWorkers(int cafeIndex);                                // that its ingredient towers have room for
  void InitializeInteriorSpotIfNotExist(int interiorSpotIndex);  // adds its record to the current cafe, without a skin

  // ---- the yield of a cafe's towers before it is made into menus, by which boxes, ads and cold brew pay. The menus
  // sell for more, see `Sales::PerSecond`
  BigNumber YieldPerSecond(ItemType currency, std::optional<int> cafeIndex = {});    // default: current cafe
  bool HasIncome(ItemType currency) { return YieldPerSecond(currency).HasValue(); }  // else ads and tickets pay 0

  // ---- fame; 0 for a cafe that was never opened
  int CurrentFame(int cafeIndex);
  int MaxFame(int cafeIndex);
  bool IsFameReached(int cafeIndex, int fame);
  int CurrentMedalIndex(int cafeIndex);
  int MedalCount();
  int GainFame(int DataTable::FameAcquire::* deed, int times = 1);  // current cafe; returns the gain, up to the limit

  // ---- the roadmap: what unlocks at which medal
  std::map<int, std::vector<ContentType>> GetUnlockableContentTypesByMedalIndex(int cafeIndex);
  std::map<int, std::vector<int>> GetUnlockableCatIndicesByMedalIndex(int cafeIndex);
  int GetRequiredFameForContentType(ContentType type);
  int GetCafeIndexFameForContentType(ContentType type);
  int GetRequiredFameForCatStory(int cafeIndex, int catIndex);
  bool IsCatStoryUnlockable(int catIndex);
  std::pair<std::string, Picture> GetContentNameTermAndSprite(ContentType type);
  std::pair<std::string, Picture> GetCatNameTermAndSprite(int catIndex);

  // ---- renovation: a cafe starts again, for lasting bonuses
  int GetPrestigeCount(std::optional<int> cafeIndex = {});
  bool HasGoldFame(int cafeIndex);  // required for the first renovation
  bool CanPrestige(int cafeIndex);
  int CalculatePrestigeLevelCondition(int cafeIndex);               // sum of its towers, for the next renovation
  int GetPrestigeIncomePercent(std::optional<int> cafeIndex = {});  // by which renovations raise its income
  bool DidPrestigeAtLeastOnce();
  int CalculateExpectedPrestigeToken(int cafeIndex);
  int CalculateExpectedPrestigeTokenWithAd(int cafeIndex);
  int CalculateExpectedPrestigeTokenWithGem(int cafeIndex);
  int CalculateExpectedPartlyPrestigeToken();                              // that there is still room for
  int CalculateGainablePrestigeToken(int cafeIndex);                       // of the expected ones
  std::vector<Item> DoPrestige(int cafeIndex, bool withAd, bool withGem);  // returns the rewards

 private:
  std::vector<Item> PrestigeRewards(int cafeIndex, bool withAd, bool withGem);
  int _levelUpdateCount = 0;
};
