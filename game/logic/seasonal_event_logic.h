#pragma once

#include "game/data/items/item.h"
#include "game/data/tables/seasonal.h"
#include "game/logic/feature_logic.h"
#include "game/logic/grant_result.h"

using DataTable::SeasonalMissionType;

class DiceGameEventModel;
class PairedRewardItemModel;

// Seasons begin and end by Pacific time, and each turn starts from zero. Their missions earn throws, three ingredients
// make a drink, and each drink is a level of the season's pass. For a season without a record, functions return false,
// zero or nothing, and change nothing.
class SeasonalEventLogic : public FeatureLogic {
 public:
  static constexpr int IngredientsPerMenu = 3;

  int CurrentEnteredSeasonIndex = 0;                            // the one that the dice and their windows use
  OrderedMap<int, DataTable::SeasonalEvent> SeasonalEventDict;  // the dates, as last sent by the server
  Event<> OnSeasonsChanged;                                     // a season has begun or ended during play

  SeasonalEventLogic();

  // ---- seasons and their records
  std::vector<int> GetValidCurrentSeasonIndexes() const;
  bool IsSeasonValid(int seasonIndex) const;  // the tables have everything it needs
  bool IsSeasonRunning(int seasonIndex) const;
  TimeSpan GetRemainSeasonTime(int seasonIndex) const;
  DiceGameEventModel* GetSeasonalEventModel(int seasonIndex) const;
  void SetCurrentEnteredSeasonIndex(int seasonIndex);
  void InitializeSeasonalRewardPass();                 // for all running seasons
  void InitializeSeasonalRewardPass(int seasonIndex);  // creates the record of a running one, or starts its new turn
  bool HasAnythingToClaim(int seasonIndex) const;

  // ---- missions
  void AddSeasonalMissionValue(SeasonalMissionType type, int value);  // in each running season
  void AddSeasonalMissionValue(int seasonIndex, SeasonalMissionType type, int value);
  bool IsSeasonalMissionGrantable(int seasonIndex, int missionIndex) const;
  bool IsSeasonalMissionGrantableAny(int seasonIndex) const;
  bool IsSeasonalMissionGranted(int seasonIndex, int missionIndex) const;
  void SetSeasonalMissionGranted(int seasonIndex, int missionIndex);

  // ---- the pass
  void AddPassLevel(int seasonIndex);  // up to the last
  int GetPassLevel(int seasonIndex) const;
  const DataTable::SeasonalPassReward* GetNextHighlightedPassRewardData(int seasonIndex) const;
  std::optional<Item> GetNextHighlightedPassReward(int seasonIndex) const;  // its paid side
  std::vector<PairedRewardItemModel*> GetPairedRewards(int seasonIndex) const;
  bool IsSeasonalEventPaidPassPurchased(int seasonIndex) const;  // for this turn; true from the payment on
  bool HasGrantableReward(int seasonIndex) const;
  GrantResult GrantAllRewards(int seasonIndex);

  // ---- the reward for making a recipe for the first time in a turn
  static Item LimitedReward();
  bool IsLimitedRewardGranted(int seasonIndex, int recipeIndex) const;
  bool IsLimitedRewardGrantable(int seasonIndex, int recipeIndex) const;
  bool IsLimitedRewardGrantableAny(int seasonIndex) const;
  void SetLimitedRewardAsGranted(int seasonIndex, int recipeIndex);

  // ---- throws are counted, and buy ingredients of the player's choice
  int GetDiceThrowCount(int seasonIndex) const;
  void AddDiceThrowCount(int seasonIndex);
  void SubtractDiceThrowCount(int seasonIndex, int amount);

  // ---- what the dice have given since the last drink
  static std::vector<Item> GetItemsOfFaces(int seasonIndex, const std::vector<int>& diceIndexes);
  std::vector<Item> GetStoredItems(int seasonIndex) const;
  std::vector<int> GetStoredIngredientList(int seasonIndex) const;
  bool IsStoredIngredientFull(int seasonIndex) const;
  static std::optional<int> GetSeasonalRecipeFromIngredients(int seasonIndex, std::vector<int> ingredients);

 private:
  void ReadCalendar();
  void RenewCalendar();
  void PrepareTrack(int seasonIndex);
  void PostWhatIsLeft();  // of all seasons that have ended
  void PostWhatIsLeft(int seasonIndex);
  std::vector<Item> TakeWhatIsLeft(int seasonIndex);
  void WatchCalendar();

  std::vector<int> _runningSeasons;
};
