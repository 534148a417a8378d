// How products are paid for, stored and granted.
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/iap_controller.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/items/parcel.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/crash_log.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/boxes/paid_cheese_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/item_grants.h"
#include "game/logic/pass_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

namespace {

// The index must be in the table. Paths that start from indices in the save therefore check
// ShopDict before they get here.
const DataTable::Shop& Product(int shopIndex) { return DataContainer::Instance()->ShopDict.at(shopIndex); }

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more) {
  list.insert(list.end(), more.begin(), more.end());
}

// The two cost fields are left out entirely when nothing was charged, so a free product is
// reported without a price.
void ReportPurchase(const DataTable::Shop& product, const std::optional<Item>& price) {
  Json data = {{"shop_id", product.Index}, {"item_num", 1}, {"item_name", product.GetName()}};
  if (price) {
    data["cost_type"] = EnumName(price->ItemType);
    data["cost_amount"] = price->Amount;
  }
  EventAnalyticsManager::TrackEvent("shop_buy", data);
}

}  // namespace

// ---- buying

Answer<BuyProductResult> ShopLogic::BuyProduct(int shopIndex, BuyOptions options) {
  return Begin(Buy(shopIndex, std::move(options)));
}

// Parameters are taken by value because a coroutine keeps them in its own frame, where they
// outlast the caller while the store is awaited.
Task<BuyProductResult> ShopLogic::Buy(int shopIndex, BuyOptions options) {
  auto& product = Product(shopIndex);
  // Checked before either way of paying, so nothing is charged for a product that is sold out.
  if (GetIsSoldOut(shopIndex)) co_return BuyProductResult::Failed;
  // Store products leave here. The options' price, rewards and callback have no effect on them,
  // and neither does the code below.
  if (product.HasSKU()) co_return co_await BuyAtStore(shopIndex);

  // A price from the caller goes before the one in the table. It is written back into the options
  // so that the report at the end names what was really charged. With neither price set, the block
  // below is skipped and the product is free.
  if (!options.Price) options.Price = product.PriceItem;
  if (auto& price = options.Price) {
    // The balance is tested before anything is subtracted, so a purchase that fails here leaves it
    // as it was.
    if (!Item::HasEnough(*price)) co_return BuyProductResult::Failed;
    Item::SubtractItem(*price, ItemChangeReason::Shop);
  }
  BuySuccessPostProcess(product, options);
  co_return BuyProductResult::Success;
}

Task<BuyProductResult> ShopLogic::BuyAtStore(int shopIndex) {
  // The coroutine waits here for the store's answer, and the callback uses this object, so the
  // object has to outlive the wait. No reward or purchase count is added on this path; it only
  // turns the answer into a result.
  bool isPaid = co_await IAPController::Instance()->Purchase(GetStoreProduct(shopIndex),
                                                             [this] { CheckPromotionDeleteConditionMet(); });
  co_return isPaid ? BuyProductResult::IAPSuccess : BuyProductResult::Failed;
}

// Runs once the price has been paid. The rewards and the purchase count come before OnGranted, so
// the callback already sees both. The promotions are checked after the count, because their delete
// condition asks whether the product is bought.
void ShopLogic::BuySuccessPostProcess(const DataTable::Shop& product, const BuyOptions& options) {
  // Rewards in the options replace those of the table; they are not added to them. Only an unset
  // value falls back to the table, so an empty list grants nothing.
  for (auto& item : options.Rewards.value_or(product.RewardItems)) Item::AddItem(item, ItemChangeReason::Shop);
  Saved::Shop()->AddPurchaseCount(product.Index);
  if (options.OnGranted) options.OnGranted();
  CheckPromotionDeleteConditionMet();
  if (product.Index == ProductId::FreeGem) Tell(Deed::TakeFreeGems);
  ReportPurchase(product, options.Price);
}

// ---- the storage

bool ShopLogic::HasStorageProduct() {
  // Counts only indices that the table knows, so the answer is true exactly when
  // GetStorageProducts returns something.
  return std::ranges::any_of(Saved::Shop()->StorageProducts,
                             [](int index) { return DataContainer::Instance()->ShopDict.contains(index); });
}

// Products that this version of the game does not know stay there for a newer one.
std::vector<const DataTable::Shop*> ShopLogic::GetStorageProducts() {
  std::vector<const DataTable::Shop*> products;
  for (int index : Saved::Shop()->StorageProducts) {
    if (auto product = DataContainer::Instance()->ShopDict.Find(index)) {
      products.push_back(product);
      continue;
    }
    // An unknown index is logged on each call and skipped, but it is not removed from the save.
    CrashLog::LogCrashReport("ShopStorageContext:Failed:Refreshing productIndex", CrashLogLevel::Error);
    CrashLog::LogCrashReportException(fmt::format("[ShopLogic] There is no product {}", index));
  }
  return products;
}

bool ShopLogic::ReceiveStorageProduct(int shopIndex) {
  // The table is checked as well as the storage, because GrantRewards looks the product up without
  // a check of its own.
  if (!Saved::Shop()->IsPurchasedProductInStorage(shopIndex) ||
      !DataContainer::Instance()->ShopDict.contains(shopIndex))
    return false;
  GrantRewards({shopIndex});
  return true;
}

// The indices are copied into a list first, because Unpack removes products from the storage while
// GrantRewards is still going through them.
bool ShopLogic::ReceiveStorageProductsAll() {
  std::vector<int> indices;
  for (auto product : GetStorageProducts()) indices.push_back(product->Index);
  if (indices.empty()) return false;
  GrantRewards(indices);
  return true;
}

// The product passes through the storage even though it is unpacked at once: ReceiveStorageProduct
// refuses anything the save does not hold there, so AddParcel has to come first. If the table
// lacks the product, nothing is unpacked.
void ShopLogic::GrantShopProduct(int shopIndex) {
  Saved::Shop()->AddParcel(shopIndex);
  ReceiveStorageProduct(shopIndex);
  CheckPromotionDeleteConditionMet();
}

// ---- granting

namespace {

bool HoldsSomethingForGood(int shopIndex) {
  return std::ranges::any_of(Product(shopIndex).RewardItems, &Item::IsForGood);
}

// Whether the product has a time that begins when it is unpacked.
bool HoldsTime(int shopIndex) {
  // A monthly reset is enough, whatever the contents are. Otherwise the parcels are opened and
  // searched for a benefit that runs out; one that lasts for good does not count.
  auto& product = Product(shopIndex);
  return product.ResetType == DataTable::ShopResetType::AfterMonth ||
         std::ranges::any_of(OpenParcels(product.RewardItems), [](auto& item) {
           using enum ItemType;
           bool hasTime = item.ItemType == RemoveAd || item.ItemType == BaristaD || item.ItemType == Boost;
           return hasTime && !item.IsForGood();
         });
}

// Points beyond the last level of a pass are replaced with the gems that they cost.
std::vector<Item> FitIntoPass(const Item& points) {
  if (points.ItemType != ItemType::CafePassExp) return {points};
  // With 300 points and 120 missing, 120 stay points and the gems are worked out from the other
  // 180. With nothing missing, the points are left out and only gems remain.
  double fitting = std::min<double>(points.Amount, GameLogic::Pass().GetMissingExp(points.Id));
  double gems = PassLogic::GemsForExp(points.Amount - fitting);
  std::vector<Item> items;
  if (fitting > 0) items.emplace_back(points.ItemType, fitting, points.Id);
  if (gems > 0) items.emplace_back(ItemType::Gem, gems);
  return items;
}

}  // namespace

// Permanent benefits come first, so that days of the same benefit are replaced with something else.
void ShopLogic::GrantRewards(std::vector<int> shopIndices) {
  // The partition is stable, so products keep their order within both groups: of 5, 8 and 9, where
  // only 8 holds something for good, the order becomes 8, 5, 9. Each product is added in full
  // before the worth of the next one is worked out.
  std::ranges::stable_partition(shopIndices, HoldsSomethingForGood);
  std::vector<int> coreRewards;
  std::vector<Item> packed, granted;
  for (int index : shopIndices) {
    // A benefit that several products share is announced once, in the order in which it was first
    // met.
    for (int benefit : Product(index).ShopCoreRewards)
      if (!std::ranges::count(coreRewards, benefit)) coreRewards.push_back(benefit);
    Append(packed, OpenParcels(Product(index).RewardItems));
    Append(granted, Unpack(index));
  }
  // Compares the types in order, not the amounts. Pass points that were split into points and gems
  // make the lists differ, while the same types with other amounts do not.
  bool hasGivenWay = !std::ranges::equal(packed, granted, {}, &Item::ItemType, &Item::ItemType);
  OnUnpacked->Raise(coreRewards, Item::CollapseItemList(granted), hasGivenWay);
}

void ShopLogic::UnpackAgain(std::vector<int> shopIndices) {
  // The table is asked first, since HoldsTime can only look up a known product. Products with a
  // running time are left out because unpacking would start that time.
  std::erase_if(shopIndices, [](int index) {
    return !DataContainer::Instance()->ShopDict.contains(index) || !Saved::Shop()->IsPurchasedProductInStorage(index) ||
           HoldsTime(index);
  });
  // Without this test, an empty list would still raise OnUnpacked with nothing in it.
  if (!shopIndices.empty()) GrantRewards(shopIndices);
  CheckPromotionDeleteConditionMet();
}

// The worth of the contents is settled before any of them is added, so items of one product do not
// count as already owned against each other.
std::vector<Item> ShopLogic::Unpack(int shopIndex) {
  std::vector<Item> items;
  for (auto& item : WorthOf(OpenParcels(Product(shopIndex).RewardItems))) Append(items, FitIntoPass(item));
  // Comes after FitIntoPass so that gems given in place of pass points are marked too.
  SetGemAsCharged(items);
  // Caps the timers at the capacity in force at this moment, so it has to run before the items are
  // added.
  ProcessAdditionalCoreRewardLogic(Product(shopIndex).ShopCoreRewards);
  for (auto& item : items) Item::AddItem(item, ItemChangeReason::Shop);
  GrantAdditionalRewardsForProduct(shopIndex);
  // The product leaves the storage only after its contents have been granted.
  Saved::Shop()->RemoveStorageProduct(shopIndex);
  return items;
}

// A cold brew tower that gets more capacity is not filled by the time for which it was already full.
void ShopLogic::ProcessAdditionalCoreRewardLogic(const std::vector<int>& coreRewards) {
  if (!std::ranges::count(coreRewards, CoreRewardId::DutchMinutes)) return;
  auto times = Saved::Times();
  for (auto& cafe : Saved::Cafes()->CafeModelDict) {
    auto key = TimeDataModel::TimerKey::OfflineReward + std::to_string(cafe.Index);
    int capacity = GameLogic::GetDutchTowerLogic(cafe.Index).MaxMinute() * 60;
    // At 120 minutes the capacity is 7200 seconds, so a timer at 10000 is set back to 7200. If the
    // capacity then grows to 180 minutes, the tower still has 3600 seconds to fill, not 800. A
    // timer below the capacity is left alone.
    if (times->GetTimerPassedSeconds(key) > capacity) times->SetTimerPassedSeconds(key, capacity);
  }
}

void ShopLogic::GrantAdditionalRewardsForProduct(int shopIndex) {
  if (shopIndex == ProductId::SpecialFacility1) GameLogic::PaidCheeseTower().InitializePaidCheeseTowerLevel();
  if (shopIndex == ProductId::DailyGem) {
    // If a month is already recorded, its remaining gems are paid out before DaysPaid is
    // overwritten, since the reset loses how far it had come. The new month then starts with its
    // first day paid, which is why the time of the grant is saved below.
    if (auto month = Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)) {
      GrantRestOfDailyGems(*month);
      month->DaysPaid = 1;
    }
    GrantDailyGem(1);
    Saved::Times()->SaveTimerNow(TimeDataModel::TimerKey::DailyGemLastGrantedTime);
  }
}

// ---- the contents of products

std::vector<Item> ShopLogic::GetRewardItemsOfShopData(int shopIndex) {
  // This is a copy on purpose: marking the gems must not change the row in the table.
  auto items = Product(shopIndex).RewardItems;
  SetGemAsCharged(items);
  return items;
}

std::vector<Item> ShopLogic::GetFlattenedRewardItemsOfShopProduct(int shopIndex) {
  return GetFlattenedRewardItemsOfShopProduct(std::vector{shopIndex});
}

std::vector<Item> ShopLogic::GetFlattenedRewardItemsOfShopProduct(const std::vector<int>& shopIndices) {
  std::vector<Item> items;
  for (int index : shopIndices) Append(items, GetRewardItemsOfShopData(index));
  return Item::CollapseItemList(items);
}

// The contents of products are added at the end, and are not opened again.
std::vector<Item> ShopLogic::FlattenIfShopProductIncluded(std::vector<Item> items) {
  // Going backwards keeps the remaining positions valid. In {A, package, B} the content C is
  // appended, and erasing the package gives {A, B, C}; the loop goes on at A and does not reach C.
  // The signed size lets an empty list start at -1 and end at once.
  for (auto i = std::ssize(items) - 1; i >= 0; i--) {
    if (items[i].ItemType != ItemType::ShopPackage) continue;
    Append(items, GetFlattenedRewardItemsOfShopProduct(items[i].Id));
    items.erase(items.begin() + i);
  }
  return items;
}

// For gems the Id tells the kind of gem. Other items use it for something else, such as the pass
// that points belong to, so they are not touched.
void ShopLogic::SetGemAsCharged(std::vector<Item>& items) {
  constexpr int Charged = 1;
  for (auto& item : items)
    if (item.ItemType == ItemType::Gem) item.Id = Charged;
}
