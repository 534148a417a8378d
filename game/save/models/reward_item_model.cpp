/*
 * Decides whether a reward can be claimed and links each free and paid pair to its parts.
 */
#include "game/save/models/reward_item_model.h"

RewardItemModel::RewardItemModel(bool isGranted, std::vector<Item> items, Condition grantCondition,
                                 Condition lockCondition)
    : Items(std::move(items)),
      IsGranted(isGranted),
      _grantCondition(std::move(grantCondition)),
      _lockCondition(std::move(lockCondition)) {}

bool RewardItemModel::IsGrantable() const {
  // Both conditions run again at each call, so the answer can change without a call to Changed.
  return !IsGranted && !IsLocked() && !IsNullItem() && (!_grantCondition || _grantCondition());
}

void RewardItemModel::SetGranted(bool isGranted) {
  if (IsGranted == isGranted) return;
  IsGranted = isGranted;
  Changed(true);
}

void RewardItemModel::SetItem(const std::optional<Item>& item) {
  Items.clear();
  if (item) Items.push_back(*item);
}

PairedRewardItemModel::PairedRewardItemModel(int index, RewardItemModel itemA, RewardItemModel itemB)
    : Index(index), ItemA(std::move(itemA)), ItemB(std::move(itemB)) {
  // Both rewards receive the pair's address, so it must not move; the deleted copy constructor
  // also rules out moves.
  ItemA.BelongTo(this);
  ItemB.BelongTo(this);
}
