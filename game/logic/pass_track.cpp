/*
 * Connects saved reward pairs with the level table and pays them out. Prepare has to run first,
 * since the items and conditions that the other functions rely on are set there. ItemA is the free
 * side and ItemB the paid one; both open with the level, but ItemB also stays locked until the
 * pass is paid for.
 */
#include "game/logic/pass_track.h"

#include "game/logic/item_grants.h"

namespace PassTrack {

void Prepare(PassTrackModel& track, const std::vector<Level>& levels, const RewardItemModel::Condition& isPaid) {
  for (auto& level : levels) {
    // A pair from the save is kept, and with it the record of what was granted; only its items and
    // conditions are set again below.
    if (!track.PassRewards.Has(level.Number))
      track.AddPassReward(std::make_shared<PairedRewardItemModel>(level.Number));
    auto pair = track.PassRewards.Find(level.Number);
    pair->ItemA.SetItem(level.FreeReward);
    pair->ItemA.SetGrantCondition(level.IsReached);
    pair->ItemB.SetItem(level.PaidReward);
    pair->ItemB.SetGrantCondition(level.IsReached);
    // The condition is copied into the lambda, because the lambda outlives this call and its
    // parameter.
    pair->ItemB.SetLockCondition([=] { return !isPaid(); });
  }
}

// The pointers lead into the track itself, so they are good only as long as its pairs stay where
// they are.
std::vector<PairedRewardItemModel*> PairsOf(const PassTrackModel* track) {
  std::vector<PairedRewardItemModel*> pairs;
  if (track)
    for (auto& pair : track->PassRewards) pairs.push_back(&pair);
  return pairs;
}

bool HasGrantableReward(const PassTrackModel* track) {
  return track && std::ranges::any_of(track->PassRewards, &PairedRewardItemModel::HasGrantableItem);
}

GrantResult GrantAllRewards(PassTrackModel* track, ItemChangeReason reason) {
  if (!HasGrantableReward(track)) return GrantResult::Refused(GrantResult::NothingToGrant);
  std::vector<Item> granted;
  for (auto side : {&PairedRewardItemModel::ItemA, &PairedRewardItemModel::ItemB})
    for (auto reward : track->GrantableRewards(side)) {
      std::ranges::copy(GrantItems(Item::CollapseItemList(reward->Items), reason), std::back_inserter(granted));
      // Marked one by one, right after its items were granted, so that the next call does not pay
      // it again.
      reward->SetGranted(true);
    }
  return GrantResult::Granted(granted);
}

}  // namespace PassTrack
