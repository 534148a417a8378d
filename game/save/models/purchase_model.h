#pragma once

#include "game/save/save_record.h"

// How often a product of the shop was bought. Some products also give something again each month.
class PurchaseModel : public SaveRecord {
 public:
  int Index;
  DateTime PurchasedDate;     // the last purchase
  DateTime StorageGrantDate;  // when the monthly reward was last taken; IsNever() if not since the purchase
  int Count = 0;
  int DaysPaid = 0;  // of a month of gems, which would pay too many if a clock leaps again and again

  explicit PurchaseModel(int index = 0);
  void Store(SaveFields& save) override;

  void AddCount(std::optional<DateTime> purchasedDate = {});  // without a date: now
  void ResetCount();
  void SetStorageGrantDateAsNow();

  bool IsStorageReceived() const { return !StorageGrantDate.IsNever(); }
  int GetStorageGrantAfterMonthRemainSecond() const;        // 0 when the reward is due
  std::string GetStorageGrantAfterMonthRemainTime() const;  // empty until the reward was taken for the first time

 private:
  void StartPeriod(int count, std::optional<DateTime> purchasedDate);
};
