/*
 * Tracks what the player has bought, which parcels wait in the storage, which offers run and which
 * manager visits. A paid product is noted under its transaction, counted as a purchase and put
 * into the storage; taking it out dates the purchase, and monthly products run from that date. The
 * daily reset renews purchase limits and draws a new visitor. It also runs once at the start, to
 * catch up on days when the game was closed.
 */
#include "game/save/models/shop_data_model.h"

#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/saved_moments.h"

// The first parameter is the product and the second is the watched mark, 0 until SetWatchedOnce
// sets it to 1.
PromotionModel::PromotionModel(int shopIndex, DateTime startTime, DateTime endTime)
    : CountDownTimeModel(PromotionKey, startTime, endTime, {shopIndex, 0}), ShopIndex(shopIndex) {}

void PromotionModel::Store(SaveFields& save) {
  save("key", Key);
  StoreTimes(save);
  // ShopIndex is not saved under a key of its own, so reading restores it from the first
  // parameter. PromotionModelDict uses it as key, hence the refusal of a record without
  // parameters.
  if (!save.IsReading()) return;
  if (IntParams.empty()) throw std::runtime_error("a promotion without its product");
  ShopIndex = IntParams[0];
}

void PromotionModel::SetWatchedOnce() {
  // Exactly two parameters remain; a shorter list is padded with zeros, so that the next line has
  // a place to write to.
  IntParams.resize(2);
  IntParams[1] = 1;
  Changed();
}

namespace {
bool IsResetDue(DataTable::ShopResetType type, const PurchaseModel& purchase) {
  auto now = ServerClock::DateTimeLocalNow();
  auto purchased = purchase.PurchasedDate.ToLocal();
  switch (type) {
    case DataTable::ShopResetType::Daily:
      return !DateTimeUtil::IsSameDay(purchased, now);
    case DataTable::ShopResetType::Weekly:
      return !DateTimeUtil::IsSameWeek(purchased, now);
    case DataTable::ShopResetType::Monthly:
      return !DateTimeUtil::IsSameMonth(purchased, now);
    // This month starts when the parcel is unpacked, not when it is bought. A month that still
    // waits in the storage is never due.
    case DataTable::ShopResetType::AfterMonth:
      return purchase.IsStorageReceived() && DateTimeUtil::IsAfterMonth(purchase.StorageGrantDate, now.ToUtc());
    default:
      return false;
  }
}
}  // namespace

void ShopDataModel::Store(SaveFields& save) {
  save("pr_mdls", PurchaseModelDict, "pm_mdls", PromotionModelDict, "st_prds", StorageProducts, "m_vi",
       ManagerVisitIndex);
  save("m_vd", ToMinute{ManagerVisitDate}, "m_vadwd", ToMinute{ManagerVisitAdWatchedDate}, "trx", Transactions, "paid",
       PaidProducts);
  // Both dates are taken from the local clock and compared with local days, so they are marked as
  // local again after reading.
  if (save.IsReading()) ManagerVisitDate.Kind = ManagerVisitAdWatchedDate.Kind = DateTime::Local;
}

void ShopDataModel::CalculateOnInitialize() {
  Listen(TimeManager::Instance()->OnDailyReset, &ShopDataModel::OnDailyReset);
  OnDailyReset();
  // The reset above draws only when the day has changed. If nobody could be drawn earlier today,
  // each start tries again.
  if (ManagerVisitIndex == 0) CalculateManagerVisitIndex(0);
}

bool ShopDataModel::IsPurchasedProductInStorage(int shopIndex) const {
  return std::ranges::find(StorageProducts, shopIndex) != StorageProducts.end();
}

bool ShopDataModel::IsPurchasedAndReceived(int shopIndex) const {
  // A parcel in the storage does not hide a product that was unpacked before: the grant date of
  // the earlier one is enough.
  return IsPurchased(shopIndex) &&
         (!IsPurchasedProductInStorage(shopIndex) || !GetStorageGrantDate(shopIndex).IsNever());
}

bool ShopDataModel::HasTransaction(const std::string& id) const {
  return PaidProducts.contains(id) || std::ranges::count(Transactions, id) > 0;
}

namespace {
// Whether the product's effect already lasts when another one arrives, as a present or bought on another device or
// account. A season's pass is valid for one turn only.
bool GoesOn(int shopIndex, const ShopDataModel& shop) {
  // A product that the table does not know does not go on, so AddParcel counts it as a normal
  // purchase.
  auto product = DataContainer::Instance()->ShopDict.Find(shopIndex);
  return product && product->BuyLimit == 1 && product->ResetType != DataTable::ShopResetType::Season &&
         shop.IsPurchasedAndReceived(shopIndex);
}
}  // namespace

void ShopDataModel::AddParcel(int shopIndex) {
  // If the effect already lasts, the count stays as it is and only the parcel is added.
  // NoteUnpacked must come before AddStorageProduct: a purchase with no grant date counts as
  // received only while no parcel of it waits, so the new parcel would otherwise switch its effect
  // off.
  if (GoesOn(shopIndex, *this))
    NoteUnpacked(shopIndex);
  else
    AddPurchaseCount(shopIndex);
  AddStorageProduct(shopIndex);
}

void ShopDataModel::AddPaidProduct(const std::string& transaction, int shopIndex) {
  // No check for a repeated transaction is made here; callers have to ask HasTransaction first, or
  // the product arrives twice.
  PaidProducts[transaction] = shopIndex;
  AddParcel(shopIndex);
}

void ShopDataModel::TakeGiftsFrom(const ShopDataModel& dropped) {
  // A copy, from which each matched parcel is struck off, so that equal products are told apart by
  // number. If two new transactions paid for product 7 and one parcel of 7 waits, one counts as
  // waiting and the other as unpacked.
  auto waiting = dropped.StorageProducts;
  std::vector<int> unpacked;
  for (auto& [transaction, product] : dropped.PaidProducts) {
    // Skipping known transactions also makes a second transfer from the same copy add nothing.
    if (HasTransaction(transaction)) continue;
    AddPaidProduct(transaction, product);
    auto parcel = std::ranges::find(waiting, product);
    if (parcel == waiting.end())
      unpacked.push_back(product);
    else
      waiting.erase(parcel);
  }
  // The list is captured by value because the call may run after this method has returned.
  GameLogic::WhenReady([=] { GameLogic::Shop().UnpackAgain(unpacked); });
}

int ShopDataModel::GetPurchaseCount(int shopIndex) const {
  auto purchase = PurchaseModelDict.Find(shopIndex);
  return purchase ? purchase->Count : 0;
}

DateTime ShopDataModel::GetPurchasedDate(int shopIndex) const {
  auto purchase = PurchaseModelDict.Find(shopIndex);
  return purchase ? purchase->PurchasedDate : DateTime();
}

DateTime ShopDataModel::GetStorageGrantDate(int shopIndex) const {
  auto purchase = PurchaseModelDict.Find(shopIndex);
  return purchase ? purchase->StorageGrantDate : DateTime();
}

Item ShopDataModel::GetManagerVisitPrice() const {
  constexpr int PriceOfNobody = 9999;
  if (ManagerVisitIndex == 0) return {ItemType::Cash, PriceOfNobody};
  auto row = DataContainer::Instance()->ManagerDict.Find(ManagerVisitIndex);
  if (!row) throw std::runtime_error(fmt::format("ManagerData is null. Index: {}", ManagerVisitIndex));
  auto& config = DataContainer::Instance()->ManagerConfig;
  bool isOwned = Saved::Managers()->ManagerModelDict.Has(ManagerVisitIndex);
  std::array owned{config.OwnedManagerVisitCost_1, config.OwnedManagerVisitCost_2, config.OwnedManagerVisitCost_3,
                   config.OwnedManagerVisitCost_4};
  std::array unowned{config.UnownedManagerVisitCost_1, config.UnownedManagerVisitCost_2,
                     config.UnownedManagerVisitCost_3, config.UnownedManagerVisitCost_4};
  // Rarity counts from 1, so rarity 3 takes the third cost. A rarity outside 1 to 4 makes at()
  // throw.
  return Item(ItemType::Cash, (isOwned ? owned : unowned).at(row->Rarity - 1));
}

void ShopDataModel::AddPurchaseCount(int shopIndex) {
  if (!PurchaseModelDict.Has(shopIndex)) PurchaseModelDict.Add(std::make_shared<PurchaseModel>(shopIndex));
  PurchaseModelDict.Find(shopIndex)->AddCount();
}

void ShopDataModel::AddPromotion(int shopIndex) {
  auto now = ServerClock::DateTimeUtcNow();
  auto last = PromotionModelDict.Find(shopIndex);
  // The month counts from the end of the last offer, and EndPromotion moves that end to the
  // present. While an offer still runs, this return also keeps it from being restarted.
  if (last && !DateTimeUtil::IsAfterMonth(last->EndTime, now)) return;  // an offer can return after a month
  auto row = DataContainer::Instance()->ShopPromotionDict.Find(shopIndex);
  if (!row) {
    Log::Error("ShopPromotionData is null. Index: {}", shopIndex);
    return;
  }
  if (row->PromotionDuration <= 0) {
    Log::Error("PromotionDuration is invalid. Index: {}", shopIndex);
    return;
  }
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Shop) || row->IsDeleteConditionMet()) return;
  // The old offer has the same key, so it makes way for the new one. This happens only after the
  // checks, so a refused offer leaves the old record in place.
  PromotionModelDict.Remove(shopIndex);
  PromotionModelDict.Add(
      std::make_shared<PromotionModel>(shopIndex, now, now + std::chrono::hours(row->PromotionDuration)));
  Changed();
}

// Its record stays, to show that the offer was made.
void ShopDataModel::EndPromotion(int shopIndex) {
  if (auto promotion = PromotionModelDict.Find(shopIndex)) promotion->SetEndTime(ServerClock::DateTimeUtcNow());
}

void ShopDataModel::SetPromotionWatchedOnce(int shopIndex) {
  if (auto promotion = PromotionModelDict.Find(shopIndex)) promotion->SetWatchedOnce();
}

void ShopDataModel::AddStorageProduct(int shopIndex) {
  StorageProducts.push_back(shopIndex);
  Changed(true, ChangeEventType::StorageProduct);
}

void ShopDataModel::RemoveStorageProduct(int shopIndex) {
  auto product = std::ranges::find(StorageProducts, shopIndex);
  if (product == StorageProducts.end()) return;
  // Only the first match goes. With 4, 7, 7 in the storage, removing 7 leaves 4, 7, and the second
  // parcel can be taken later.
  StorageProducts.erase(product);
  if (auto purchase = PurchaseModelDict.Find(shopIndex)) purchase->SetStorageGrantDateAsNow();
  Changed(true, ChangeEventType::StorageProduct);
}

void ShopDataModel::NoteUnpacked(int shopIndex) {
  auto purchase = PurchaseModelDict.Find(shopIndex);
  // An existing grant date is kept, so a running month is not prolonged.
  if (purchase && !purchase->IsStorageReceived()) purchase->SetStorageGrantDateAsNow();
}

void ShopDataModel::ClearStorageProducts() {
  // The exchange empties the storage before the purchases are dated, so the loop works on its own
  // list even if a change handler adds a parcel.
  for (int product : std::exchange(StorageProducts, {}))
    if (auto purchase = PurchaseModelDict.Find(product)) purchase->SetStorageGrantDateAsNow();
  Changed(true, ChangeEventType::StorageProduct);
}

namespace {
constexpr bool IsNormalDraw = false;  // of the visitor
}

bool ShopDataModel::CanAnotherManagerVisit() const {
  // Asks about the same kind of draw as CalculateManagerVisitIndex, leaving out the present
  // visitor.
  return RandomPickManager::Instance()->HasManagerIfNotMaxLevel(IsNormalDraw, ManagerVisitIndex);
}

void ShopDataModel::CalculateManagerVisitIndex(int exceptManagerIndex) {
  // The date is set even if the draw finds nobody, so OnDailyReset does not draw again on the same
  // day.
  ManagerVisitDate = ServerClock::DateTimeLocalNow();
  auto drawn =
      RandomPickManager::Instance()->RandomPickManagerIndexesIfNotMaxLevel(IsNormalDraw, 1, exceptManagerIndex);
  ManagerVisitIndex = drawn.empty() ? 0 : drawn[0];
  Changed();
}

void ShopDataModel::SetManagerVisitAdWatched() {
  ManagerVisitAdWatchedDate = ServerClock::DateTimeLocalNow();
  Changed();
}

void ShopDataModel::RenewPurchaseLimits() {
  for (auto& purchase : PurchaseModelDict) {
    auto row = DataContainer::Instance()->ShopDict.Find(purchase.Index);
    // Products without a limit are skipped and keep their count.
    if (!row || row->BuyLimit == 0 || !IsResetDue(row->ResetType, purchase)) continue;
    bool isMonth = row->ResetType == DataTable::ShopResetType::AfterMonth;
    // The finished month is noted first, while the purchase still has its dates and paid days.
    // After the reset, a waiting parcel is counted again, so that it still belongs to a purchase.
    if (isMonth)
      SavedMoments::NoteEnd(std::to_string(purchase.Index), purchase.StorageGrantDate,
                            purchase.StorageGrantDate + DateTimeUtil::Constant::PaidMonth, purchase.DaysPaid);
    purchase.ResetCount();
    // Another month is waiting in the storage.
    if (isMonth && IsPurchasedProductInStorage(purchase.Index)) purchase.AddCount();
  }
}

void ShopDataModel::OnDailyReset() {
  RenewPurchaseLimits();
  // Calling this twice on one day keeps the visitor. On a new day the draw excludes nobody, so the
  // same manager may come again.
  if (!DateTimeUtil::IsSameDay(ManagerVisitDate, ServerClock::DateTimeLocalNow())) CalculateManagerVisitIndex(0);
}
