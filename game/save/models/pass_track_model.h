#pragma once

#include "game/save/models/reward_item_model.h"

// What the passes of cafes and of seasons share: missions, and a free and a paid reward for each level.
class PassTrackModel : public SaveRecord {
 public:
  OrderedMap<int, int> MissionValueDict;
  OrderedMap<int, bool> MissionGrantedDict;
  Records<PairedRewardItemModel> PassRewards{this, &PairedRewardItemModel::Index};  // by level

  int GetMissionValue(int missionIndex) const;
  void AddMissionValue(int missionIndex, int value);
  bool GetMissionGranted(int missionIndex) const;
  void SetMissionGranted(int missionIndex, bool isGranted);

  // After loading there are pairs up to the highest level that was granted; the service of the pass adds the others.
  void AddPassReward(std::shared_ptr<PairedRewardItemModel> pair);

  // The rewards that can be claimed on the free or the paid side, up to a level. Claim all of them, in this order: the
  // save keeps only the highest granted level, so a skipped reward would be lost.
  using Side = RewardItemModel PairedRewardItemModel::*;
  std::vector<RewardItemModel*> GrantableRewards(Side side, int lastLevel = std::numeric_limits<int>::max());

  virtual void OnDailyReset();  // missions 10000 to 19999 restart

 protected:
  void StorePassRewards(SaveFields& save, const char* freeKey, const char* paidKey);
};
