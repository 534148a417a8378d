/*
 * Holds the mission progress and the level rewards of a pass. Missions have a value and a separate
 * granted flag, and the daily reset acts only on daily missions that have both been finished and
 * claimed. Rewards are pairs by level; GrantableRewards walks them upwards, and StorePassRewards
 * reduces each side to one number and rebuilds the pairs from it.
 */
#include "game/save/models/pass_track_model.h"

#include "game/data/tables/pass.h"

int PassTrackModel::GetMissionValue(int missionIndex) const {
  auto value = MissionValueDict.Find(missionIndex);
  return value ? *value : 0;
}

void PassTrackModel::AddMissionValue(int missionIndex, int value) {
  MissionValueDict[missionIndex] += value;
  Changed();
}

bool PassTrackModel::GetMissionGranted(int missionIndex) const {
  auto isGranted = MissionGrantedDict.Find(missionIndex);
  return isGranted && *isGranted;
}

void PassTrackModel::SetMissionGranted(int missionIndex, bool isGranted) {
  MissionGrantedDict[missionIndex] = isGranted;
  Changed();
}

void PassTrackModel::AddPassReward(std::shared_ptr<PairedRewardItemModel> pair) {
  // The pair already there stays, along with its granted flags.
  if (PassRewards.Has(pair->Index)) {
    Log::Error("{} with index({}) already registered.", "PairedRewardItemModel", pair->Index);
    return;
  }
  PassRewards.Add(std::move(pair));
  Changed();
}

std::vector<RewardItemModel*> PassTrackModel::GrantableRewards(Side side, int lastLevel) {
  std::vector<RewardItemModel*> rewards;
  // Ends at the first level without a pair, so the huge default limit is not reached. If 1 and 2
  // are granted, 3 is a null item, 4 is grantable and 5 is not, only 4 is returned.
  for (int level = 1; level <= lastLevel && PassRewards.Has(level); level++) {
    auto& reward = PassRewards.Find(level)->*side;
    if (reward.IsGranted || reward.IsNullItem()) continue;
    if (!reward.IsGrantable()) break;
    // The pointers lead into pairs held by PassRewards, so use them before the pairs are cleared.
    rewards.push_back(&reward);
  }
  return rewards;
}

// A finished mission waits until its reward is claimed.
void PassTrackModel::OnDailyReset() {
  for (auto& [mission, isGranted] : MissionGrantedDict) {
    if (!isGranted || !IsDailyPassMission(mission)) continue;
    // Without an entry the value reads as 0. The flag below is set to false, not erased, because
    // the loop is running over its map.
    MissionValueDict.erase(mission);
    isGranted = false;
  }
  Changed();
}

// Only the highest granted level of each side is stored. After loading, all levels below it count as granted.
void PassTrackModel::StorePassRewards(SaveFields& save, const char* freeKey, const char* paidKey) {
  int freeLevel = 0, paidLevel = 0;
  for (auto& pair : PassRewards) {
    // Relies on pairs coming in rising order of level, so that the last granted one wins.
    if (pair.ItemA.IsGranted) freeLevel = pair.Index;
    if (pair.ItemB.IsGranted) paidLevel = pair.Index;
  }
  save(freeKey, freeLevel, paidKey, paidLevel);
  if (!save.IsReading()) return;
  PassRewards.Clear();
  // Free level 3 and paid level 1 give three pairs, of which only the first has its paid reward
  // granted.
  for (int level = 1; level <= std::max(freeLevel, paidLevel); level++)
    PassRewards.Add(std::make_shared<PairedRewardItemModel>(level, level <= freeLevel, level <= paidLevel));
}
