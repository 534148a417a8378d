#pragma once

#include "game/data/items/item.h"
#include "game/save/models/reward_item_model.h"

// A cell with an item: its icon and amount.
class ItemCellContext : public Context {
 public:
  Event<ItemCellContext*> OnSelected;
  Property<std::string> ItemName, ItemCount;
  Property<Picture> Sprite;
  Property<Rgba> SpriteColor;
  Property<vec3> Position;  // on the screen; set by the layout
  Property<bool> IsFeedbackActive;
  Event<> FeedbackTrigger;                   // the item arrives
  Event<std::string> OnRewardNameRequested;  // a name beside the cell
  std::optional<::Item> Item;

  ItemCellContext() = default;
  explicit ItemCellContext(const ::Item& item);
  void Select() { OnSelected.Raise(this); }
  void InvokeFeedback();
  virtual void PlayCollectEffect();  // the item flies to its counter
  virtual void InvokeRewardName();
};

// A product that now waits in the shop's storage.
class ShopStorageItemCellContext : public ItemCellContext {
 public:
  explicit ShopStorageItemCellContext(int shopIndex);
  void PlayCollectEffect() override;
  void InvokeRewardName() override;

 private:
  int _shopIndex;
};

// A permanent benefit of a product, such as no more ads.
class ShopCoreItemCellContext : public ItemCellContext {
 public:
  explicit ShopCoreItemCellContext(int coreRewardIndex);
  void PlayCollectEffect() override {}
  void InvokeRewardName() override;

 private:
  int _index;
};

// An item as a line of text.
class ItemContext : public Context {
 public:
  Property<std::string> Item;
  explicit ItemContext(const ::Item& item);
  void PlayCollectEffect();

 private:
  ::Item _item;
};

// The reward of a day, a level or a mission.
class RewardItemContext : public Context {
 public:
  Event<RewardItemContext*, ItemCellContext*> OnSelected;  // the cell that was tapped, or none
  Property<bool> IsGranted, IsGrantable, IsLocked;
  Collection<ItemCellContext> ItemCellContexts;
  Event<std::string> OnRewardNameRequested;
  std::string Key;

  RewardItemContext(std::string key, RewardItemModel* model);
  RewardItemContext(std::string key, bool isGranted, bool isGrantable, bool isLocked, const std::vector<Item>& items);
  void Initialize() override { Refresh(); }
  void Dispose() override;
  void Refresh();
  void SetModel(RewardItemModel* model) { _model = model; }  // the next Refresh shows it
  void Select() { OnSelected.Raise(this, nullptr); }

 private:
  void SetItems(const std::vector<Item>& items);
  RewardItemModel* _model = nullptr;  // of the service that owns the track, which outlives its windows
};

// The free and the paid reward of a level or day.
class PairedRewardItemContext : public Context {
 public:
  Property<int> Index;
  Property<bool> IsGrantable, IsNotificationActive;
  Property<std::shared_ptr<RewardItemContext>> ItemA, ItemB;

  explicit PairedRewardItemContext(PairedRewardItemModel& model);
  void Initialize() override { Refresh(); }
  void Dispose() override;
  void Refresh();
};
