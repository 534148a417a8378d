#pragma once

#include "game/data/items/item.h"
#include "game/save/models/count_down_time_model.h"
#include "game/save/models/purchase_model.h"
#include "game/save/save_data_model.h"

// A product that is cheaper until the countdown ends.
class PromotionModel : public CountDownTimeModel {
 public:
  int ShopIndex = 0;  // also its first parameter
  PromotionModel() { Key = PromotionKey; }
  PromotionModel(int shopIndex, DateTime startTime, DateTime endTime);
  void Store(SaveFields& save) override;

  void SetWatchedOnce();
};

// What was bought, what is on offer, what waits in the storage box, and the manager who visits today.
class ShopDataModel : public SaveDataModel {
 public:
  Records<PurchaseModel> PurchaseModelDict{this, &PurchaseModel::Index, DamagedRecords::Skip};
  Records<PromotionModel> PromotionModelDict{this, &PromotionModel::ShopIndex, DamagedRecords::Skip};
  std::vector<int> StorageProducts;                      // bought, their rewards not taken yet
  int ManagerVisitIndex = 0;                             // 0: nobody
  DateTime ManagerVisitDate, ManagerVisitAdWatchedDate;  // local
  OrderedMap<std::string, int> PaidProducts;             // granted, by the store's transaction
  std::vector<std::string> Transactions;                 // of older versions, which did not note the product

  SaveDataName TableName() const override { return SaveDataName::ShopData; }
  void Store(SaveFields& save) override;
  void CalculateOnInitialize() override;

  bool IsPurchased(int shopIndex) const { return GetPurchaseCount(shopIndex) > 0; }
  bool IsPurchasedProductInStorage(int shopIndex) const;
  bool IsPurchasedAndReceived(int shopIndex) const;  // unpacked, so that what it does for good counts
  int GetPurchaseCount(int shopIndex) const;
  // Never without a purchase.
  DateTime GetPurchasedDate(int shopIndex) const;
  DateTime GetStorageGrantDate(int shopIndex) const;
  Item GetManagerVisitPrice() const;

  void AddPurchaseCount(int shopIndex);
  void AddPromotion(int shopIndex);
  void EndPromotion(int shopIndex);
  void SetPromotionWatchedOnce(int shopIndex);
  void AddStorageProduct(int shopIndex);
  void RemoveStorageProduct(int shopIndex);
  void NoteUnpacked(int shopIndex);  // of what came without a parcel: another one that waits does not hide it then
  void ClearStorageProducts();
  void CalculateManagerVisitIndex(int exceptManagerIndex);  // draws who comes today
  bool CanAnotherManagerVisit() const;                      // one who still has something to learn
  void SetManagerVisitAdWatched();
  bool HasTransaction(const std::string& id) const;
  void AddParcel(int shopIndex);  // counted, and in the storage
  void AddPaidProduct(const std::string& transaction, int shopIndex);
  // Of two copies that have parted: what only that one was paid for. What was unpacked there is unpacked here, too.
  void TakeGiftsFrom(const ShopDataModel& dropped);
  void RenewPurchaseLimits();  // those whose time has come
  void OnDailyReset();
};
