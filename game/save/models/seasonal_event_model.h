#pragma once

#include "game/save/models/pass_track_model.h"

// The player's progress in a season.
class SeasonalEventModel : public PassTrackModel {
 public:
  int EventIndex;
  int PassLevel = 0;
  int SeasonalTicket = 0;
  DateTime TurnBeganAt;         // when this player's turn began
  bool HasPassForGood = false;  // older versions did not limit it to a turn

  explicit SeasonalEventModel(int seasonIndex = 0) : EventIndex(seasonIndex) {}
  void Store(SaveFields& save) override;

  void AddPassLevel();
  void AddSeasonalTicket(int amount);
};

// The player's progress in one turn of a season.
struct SeasonTurn : SaveRecord {
  DateTime BeganAt;  // IsNever() if it did not
  int PassLevel = 0, FreeLevel = 0, PaidLevel = 0;
  OrderedMap<int, int> MissionValueDict;
  OrderedMap<int, bool> MissionGrantedDict, LimitedRewardDict;

  void Store(SaveFields& save) override;
};

// A season with a dice game, as all are so far.
class DiceGameEventModel : public SeasonalEventModel {
 public:
  std::vector<int> StoredList;              // the faces of the current roll
  int DiceThrowCount = 0;                   // throws left
  OrderedMap<int, bool> LimitedRewardDict;  // by recipe: whether it was granted
  SeasonTurn OtherTurn;                     // the previous one, or the next one if the clock was ahead

  using SeasonalEventModel::SeasonalEventModel;
  void Store(SaveFields& save) override;

  // Levels, presents and missions start anew. Tickets and the dice in the cup stay: they may have been paid for.
  void BeginTurn();
  void GoOnWithOtherTurn();
  void AddDiceThrowCount();
  void SubtractDiceThrowCount(int amount);
  void AddStoredList(int diceFaceIndex);
  void ClearStoredList();
  void AddLimitedRewardIfNotContains(int recipeIndex);
  void SetLimitedRewardAsGranted(int recipeIndex);

 private:
  SeasonTurn ThisTurn() const;
  void GoOnWith(const SeasonTurn& turn);
};
