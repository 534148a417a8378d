/*
 * View-models for items and rewards: cells that show one thing, name it and play its collect
 * effect, and rewards that hold a row of such cells. A reward takes its items from a list or from
 * a model; with a model it stays empty until Refresh is called. A paired reward holds two of them
 * and passes Refresh and Dispose on to both.
 */
#include "game/ui/item_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/names.h"
#include "game/logic/item_grants.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_window.h"
#include "game/ui/windows/shop/shop_cell_context.h"

FIELDS(ItemCellContext, OnSelected, ItemName, ItemCount, Sprite, SpriteColor, Position, IsFeedbackActive,
       FeedbackTrigger, OnRewardNameRequested, InvokeRewardName, Select)
FIELDS(ShopStorageItemCellContext)
FIELDS(ShopCoreItemCellContext)
FIELDS(ItemContext, Item)
FIELDS(RewardItemContext, IsGranted, IsGrantable, IsLocked, ItemCellContexts, OnRewardNameRequested, Select)
FIELDS(PairedRewardItemContext, Index, IsGrantable, IsNotificationActive, ItemA, ItemB)

namespace {
// A single piece shows no number, except for coins and the three types named here, which show
// their amount even at 1.
bool ShowsAmount(const Item& item) {
  return item.Amount != 1 || IsCoin(item.ItemType) || item.ItemType == ItemType::RemoveAd ||
         item.ItemType == ItemType::BaristaM || item.ItemType == ItemType::BaristaD;
}
}  // namespace

ItemCellContext::ItemCellContext(const ::Item& item)
    : ItemName(item.GetItemName()),
      ItemCount(ShowsAmount(item) ? item.GetAmountString() : ""),
      Sprite(ObjectFactory::GetItemTypeSprite(item.ItemType, item.Id)),
      SpriteColor(ObjectFactory::GetItemTypeColor(item.ItemType, item.Id)),
      Item(item) {}

void ItemCellContext::InvokeFeedback() {
  // The flag goes a frame ahead of the trigger, since a trigger raised at once would find no cell
  // to hear it.
  IsFeedbackActive.Set(true);
  After(NextFrame(), [this] { FeedbackTrigger.Raise(); });  // by then its cell exists
}

void ItemCellContext::PlayCollectEffect() {
  // Item is empty in cells that are not built from one, such as the two shop cells below, which
  // bring their own way to name themselves.
  if (Item) CollectEffect::ExecuteEffect(*Item, Position.Get());
}

void ItemCellContext::InvokeRewardName() {
  if (Item) OnRewardNameRequested.Raise(Item->ToLongString());
}

// Only the index is kept, and the product's name is looked up when it is asked for.
ShopStorageItemCellContext::ShopStorageItemCellContext(int shopIndex) : _shopIndex(shopIndex) {
  Sprite.Set(ObjectFactory::GetShopProductIconSprite(shopIndex));
}

void ShopStorageItemCellContext::PlayCollectEffect() {
  auto shop = UIWindow::Get(WindowName::Shop);
  auto button = shop ? shop->Object().Find("Contents/StorageButton") : nullptr;
  // The effect runs from the cell's place to the storage button, so it needs the shop window;
  // without window or button nothing plays.
  if (button) CollectEffect::ExecuteSingleEffect(Sprite.Get(), Position.Get(), button->Position());
}

void ShopStorageItemCellContext::InvokeRewardName() { OnRewardNameRequested.Raise(ShopProductNameOf(_shopIndex)); }

ShopCoreItemCellContext::ShopCoreItemCellContext(int coreRewardIndex) : _index(coreRewardIndex) {
  Sprite.Set(ObjectFactory::GetShopCoreRewardIconSprite(coreRewardIndex));
}

void ShopCoreItemCellContext::InvokeRewardName() {
  OnRewardNameRequested.Raise(ShopCellContext::DescribeCoreReward(_index));
}

// The bound Item is a text with an icon, while _item keeps the item itself for the collect effect.
ItemContext::ItemContext(const ::Item& item) : Item(item.ToWithIconString()), _item(item) {}
void ItemContext::PlayCollectEffect() { CollectEffect::ExecuteEffect(_item); }

// Refresh reads through this pointer, so the model has to live as long as the context is
// refreshed.
RewardItemContext::RewardItemContext(std::string key, RewardItemModel* model) : Key(std::move(key)), _model(model) {}

RewardItemContext::RewardItemContext(std::string key, bool isGranted, bool isGrantable, bool isLocked,
                                     const std::vector<Item>& items)
    : IsGranted(isGranted), IsGrantable(isGrantable), IsLocked(isLocked), Key(std::move(key)) {
  // This kind of reward has no model, so Refresh leaves its flags and items as they were given.
  SetItems(items);
}

void RewardItemContext::SetItems(const std::vector<Item>& items) {
  // Cells are built anew on each call rather than updated, so do not hold on to one across a
  // Refresh.
  DisposeAll(ItemCellContexts);
  for (auto& item : items) {
    auto cell = Make<ItemCellContext>(item);
    // The reward adds itself to the event, so that a listener to several rewards knows which one
    // the cell belongs to.
    Listen(cell->OnSelected, [this](ItemCellContext* selected) { OnSelected.Raise(this, selected); });
    ItemCellContexts.Add(cell);
  }
}

void RewardItemContext::Refresh() {
  if (!_model) return;
  IsGranted.Set(_model->IsGranted);
  IsGrantable.Set(_model->IsGrantable());
  IsLocked.Set(_model->IsLocked());
  // A granted reward lists its items as the model has them; until then it shows what WorthOf makes
  // of them.
  SetItems(_model->IsGranted ? _model->Items : WorthOf(_model->Items));
}

void RewardItemContext::Dispose() {
  DisposeAll(ItemCellContexts);
  Context::Dispose();
}

// The keys join a letter and the index, so that index 3 gives a3 and b3. Both rewards point into
// the model, which must therefore outlive them.
PairedRewardItemContext::PairedRewardItemContext(PairedRewardItemModel& model)
    : Index(model.Index),
      ItemA(Make<RewardItemContext>(fmt::format("a{}", model.Index), &model.ItemA)),
      ItemB(Make<RewardItemContext>(fmt::format("b{}", model.Index), &model.ItemB)) {}

void PairedRewardItemContext::Refresh() {
  ItemA.Get()->Refresh();
  ItemB.Get()->Refresh();
  // This reads the flags that the two calls above have just renewed, so it must come last. One
  // side that can be granted is enough.
  IsGrantable.Set(ItemA.Get()->IsGrantable.Get() || ItemB.Get()->IsGrantable.Get());
}

void PairedRewardItemContext::Dispose() {
  // The two rewards belong to this context, so their cells are disposed along with it.
  ItemA.Get()->Dispose();
  ItemB.Get()->Dispose();
  Context::Dispose();
}
