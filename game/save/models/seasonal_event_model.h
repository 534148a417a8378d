#pragma once

#include "game/save/models/pass_track_model.h"

// What the player has of a season.
class SeasonalEventModel : public PassTrackModel {
 public:
  int EventIndex;
  int PassLevel = 0;
  int SeasonalTicket = 0;

  explicit SeasonalEventModel(int seasonIndex = 0) : EventIndex(seasonIndex) {}
  void Store(SaveFields& save) override;

  void AddPassLevel();
  void AddSeasonalTicket(int amount);
};

// A season with a dice game, as all are so far.
class DiceGameEventModel : public SeasonalEventModel {
 public:
  std::vector<int> StoredList;              // the faces of the current roll
  int DiceThrowCount = 0;                   // throws left
  OrderedMap<int, bool> LimitedRewardDict;  // by recipe: whether it was granted

  using SeasonalEventModel::SeasonalEventModel;
  void Store(SaveFields& save) override;

  void AddDiceThrowCount();
  void SubtractDiceThrowCount(int amount);
  void AddStoredList(int diceFaceIndex);
  void ClearStoredList();
  void AddLimitedRewardIfNotContains(int recipeIndex);
  void SetLimitedRewardAsGranted(int recipeIndex);
};
