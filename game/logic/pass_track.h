#pragma once

#include "game/logic/grant_result.h"
#include "game/save/models/pass_track_model.h"

// The track of rewards, which the passes of cafes and seasons share.
namespace PassTrack {

struct Level {
  int Number = 0;
  std::optional<Item> FreeReward, PaidReward;
  RewardItemModel::Condition IsReached;
};

// Gives the saved pairs their items and conditions, and adds missing levels.
void Prepare(PassTrackModel& track, const std::vector<Level>& levels, const RewardItemModel::Condition& isPaid);

// Without a track there are no pairs, and nothing to grant.
std::vector<PairedRewardItemModel*> PairsOf(const PassTrackModel* track);
bool HasGrantableReward(const PassTrackModel* track);
GrantResult GrantAllRewards(PassTrackModel* track, ItemChangeReason reason);  // the free side first

}  // namespace PassTrack
