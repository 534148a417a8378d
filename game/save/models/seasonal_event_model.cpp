/*
 * Keeps a season's progress and lets a dice season switch between two turns. ThisTurn packs the
 * live fields into a SeasonTurn, and GoOnWith unpacks one over them. The turn that is not being
 * played waits in OtherTurn, while tickets, stored faces and throws are shared by both.
 */
#include "game/save/models/seasonal_event_model.h"

#include "game/foundation/server_clock.h"

void SeasonalEventModel::Store(SaveFields& save) {
  save("e_idx", EventIndex, "ps_lvl", PassLevel, "s_tck", SeasonalTicket);
  save("tn_bgn", ToMinute{TurnBeganAt}, "ps_gd", HasPassForGood);
  save("p_mval", MissionValueDict, "p_mgrnt", MissionGrantedDict);
  StorePassRewards(save, "fr_grnt", "pr_grnt");
}

void SeasonalEventModel::AddPassLevel() {
  PassLevel++;
  Changed();
}

void SeasonalEventModel::AddSeasonalTicket(int amount) {
  SeasonalTicket += amount;
  Changed(false, ChangeEventType::SeasonalTicket);
}

void SeasonTurn::Store(SaveFields& save) {
  save("bgn", ToMinute{BeganAt}, "lvl", PassLevel, "fr", FreeLevel, "pr", PaidLevel);
  save("mval", MissionValueDict, "mgrnt", MissionGrantedDict, "l_rwd", LimitedRewardDict);
}

void DiceGameEventModel::Store(SaveFields& save) {
  SeasonalEventModel::Store(save);
  save("st_lst", StoredList, "dt_cnt", DiceThrowCount, "l_rwd", LimitedRewardDict);
  save("o_tn", OtherTurn);
}

SeasonTurn DiceGameEventModel::ThisTurn() const {
  SeasonTurn turn;
  turn.BeganAt = TurnBeganAt;
  turn.PassLevel = PassLevel;
  for (auto& pair : PassRewards) {
    // The last claimed pair in track order sets the level. With pairs 1 to 3 claimed, FreeLevel is
    // 3, and GoOnWith marks 1 to 3 as claimed again.
    if (pair.ItemA.IsGranted) turn.FreeLevel = pair.Index;
    if (pair.ItemB.IsGranted) turn.PaidLevel = pair.Index;
  }
  turn.MissionValueDict = MissionValueDict;
  turn.MissionGrantedDict = MissionGrantedDict;
  turn.LimitedRewardDict = LimitedRewardDict;
  return turn;
}

void DiceGameEventModel::GoOnWith(const SeasonTurn& turn) {
  TurnBeganAt = turn.BeganAt;
  PassLevel = turn.PassLevel;
  for (auto& pair : PassRewards) {
    // The flags are set directly instead of through SetGranted, so the whole switch reports one
    // change at the end.
    pair.ItemA.IsGranted = pair.Index <= turn.FreeLevel;
    pair.ItemB.IsGranted = pair.Index <= turn.PaidLevel;
  }
  MissionValueDict = turn.MissionValueDict;
  MissionGrantedDict = turn.MissionGrantedDict;
  LimitedRewardDict = turn.LimitedRewardDict;
  Changed(true);
}

void DiceGameEventModel::BeginTurn() {
  // Progress has to be packed first, since GoOnWith overwrites it. The turn kept here until now is
  // lost.
  OtherTurn = ThisTurn();
  // A fresh turn has both levels at 0 and pairs count from 1, so no reward stays claimed.
  SeasonTurn turn;
  turn.BeganAt = ServerClock::DateTimeUtcNow();
  GoOnWith(turn);
}

// ThisTurn runs before the exchange replaces OtherTurn, so the two turns swap places; a second
// call swaps them back.
void DiceGameEventModel::GoOnWithOtherTurn() { GoOnWith(std::exchange(OtherTurn, ThisTurn())); }

void DiceGameEventModel::AddDiceThrowCount() {
  DiceThrowCount++;
  Changed();
}

void DiceGameEventModel::SubtractDiceThrowCount(int amount) {
  // Throws never go below zero: taking 5 from 2 leaves 0.
  DiceThrowCount = std::max(0, DiceThrowCount - amount);
  Changed();
}

void DiceGameEventModel::AddStoredList(int diceFaceIndex) {
  StoredList.push_back(diceFaceIndex);
  Changed();
}

void DiceGameEventModel::ClearStoredList() {
  StoredList.clear();
  Changed();
}

void DiceGameEventModel::AddLimitedRewardIfNotContains(int recipeIndex) {
  // An existing entry is left alone, so a reward that was already granted does not become open
  // again.
  if (LimitedRewardDict.emplace(recipeIndex, false).second) Changed();
}

void DiceGameEventModel::SetLimitedRewardAsGranted(int recipeIndex) {
  LimitedRewardDict[recipeIndex] = true;
  Changed();
}
