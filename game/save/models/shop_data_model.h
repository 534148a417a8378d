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

// The player's purchases and offers, the storage box, and the manager who visits today.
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
  bool IsPurchasedAndReceived(int shopIndex) const;  // unpacked, so that its permanent effects apply
  int GetPurchaseCount(int shopIndex) const;
  // IsNever() without a purchase.
  DateTime GetPurchasedDate(int shopIndex) const;
  DateTime GetStorageGrantDate(int shopIndex) const;
  Item GetManagerVisitPrice() const;

  void AddPurchaseCount(int shopIndex);
  void AddPromotion(int shopIndex);
  void EndPromotion(int shopIndex);
  void SetPromotionWatchedOnce(int shopIndex);
  void AddStorageProduct(int shopIndex);
  void RemoveStorageProduct(int shopIndex);
  void NoteUnpacked(int shopIndex);  // for products without a parcel, so that another waiting parcel does not hide them
  void ClearStorageProducts();
  void CalculateManagerVisitIndex(int exceptManagerIndex);  // draws today's visitor
  bool CanAnotherManagerVisit() const;                      // one that can still learn something
  void SetManagerVisitAdWatched();
  bool HasTransaction(const std::string& id) const;
  void AddParcel(int shopIndex);  // counts it, and puts it into the storage
  void AddPaidProduct(const std::string& transaction, int shopIndex);
  // Takes products that only the dropped copy has paid for. Products that were unpacked there are unpacked here, too.
  void TakeGiftsFrom(const ShopDataModel& dropped);
  void RenewPurchaseLimits();  // resets those that are due
  void OnDailyReset();
};
