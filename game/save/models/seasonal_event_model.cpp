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

void DiceGameEventModel::Store(SaveFields& save) {
  SeasonalEventModel::Store(save);
  save("st_lst", StoredList, "dt_cnt", DiceThrowCount, "l_rwd", LimitedRewardDict);
}

void DiceGameEventModel::BeginTurn() {
  TurnBeganAt = ServerClock::DateTimeUtcNow();
  PassLevel = 0;
  for (auto& pair : PassRewards) pair.ItemA.IsGranted = pair.ItemB.IsGranted = false;
  MissionValueDict.clear();
  MissionGrantedDict.clear();
  LimitedRewardDict.clear();
  Changed(true);
}

void DiceGameEventModel::AddDiceThrowCount() {
  DiceThrowCount++;
  Changed();
}

void DiceGameEventModel::SubtractDiceThrowCount(int amount) {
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
  if (LimitedRewardDict.emplace(recipeIndex, false).second) Changed();
}

void DiceGameEventModel::SetLimitedRewardAsGranted(int recipeIndex) {
  LimitedRewardDict[recipeIndex] = true;
  Changed();
}
