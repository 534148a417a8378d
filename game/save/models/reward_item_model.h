#pragma once

#include "game/data/items/item.h"
#include "game/save/save_record.h"

// A reward on a track, such as a level of a pass. The save keeps only whether it was claimed; the service of the track
// attaches the items and conditions at each start.
class RewardItemModel : public SaveRecord {
 public:
  using Condition = std::function<bool()>;

  std::vector<Item> Items;
  bool IsGranted = false;

  RewardItemModel(bool isGranted = false, std::vector<Item> items = {}, Condition grantCondition = {},
                  Condition lockCondition = {});
  void Store(SaveFields&) override {}  // the track stores what was claimed

  bool IsNullItem() const { return Items.empty(); }
  bool IsLocked() const { return _lockCondition && _lockCondition(); }
  bool IsGrantable() const;

  void SetGranted(bool isGranted);
  void SetItem(const std::optional<Item>& item);
  void SetItems(std::vector<Item> items) { Items = std::move(items); }
  void SetGrantCondition(Condition condition) { _grantCondition = std::move(condition); }  // none: always
  void SetLockCondition(Condition condition) { _lockCondition = std::move(condition); }    // none: never

 private:
  Condition _grantCondition, _lockCondition;
};

// The rewards of one level or day: A is free, B is paid for.
class PairedRewardItemModel : public SaveRecord {
 public:
  int Index;  // from 1
  RewardItemModel ItemA, ItemB;

  explicit PairedRewardItemModel(int index, RewardItemModel itemA = {}, RewardItemModel itemB = {});
  PairedRewardItemModel(const PairedRewardItemModel&) = delete;
  void Store(SaveFields&) override {}

  bool HasGrantableItem() const { return ItemA.IsGrantable() || ItemB.IsGrantable(); }
};
