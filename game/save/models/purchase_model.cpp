/*
 * Counts the purchases of a product and times its monthly reward. AddCount and ResetCount both
 * begin a new period through StartPeriod, and SetStorageGrantDateAsNow moves the start of the
 * month to the moment when the reward is taken. The remaining time is not stored but worked out
 * from these dates and the server clock.
 */
#include "game/save/models/purchase_model.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"

namespace {
int SecondsToMonthAfter(DateTime date) {
  return DateTimeUtil::WholeSeconds(ServerClock::TimeUntil(date + DateTimeUtil::Constant::PaidMonth));
}
}  // namespace

PurchaseModel::PurchaseModel(int index) : Index(index), PurchasedDate(ServerClock::DateTimeUtcNow()) {}

void PurchaseModel::Store(SaveFields& save) {
  save("idx", Index, "pd", ToMinute{PurchasedDate}, "sgd", ToMinute{StorageGrantDate}, "cnt", Count, "dys", DaysPaid);
}

void PurchaseModel::AddCount(std::optional<DateTime> purchasedDate) { StartPeriod(Count + 1, purchasedDate); }
void PurchaseModel::ResetCount() { StartPeriod(0, {}); }

void PurchaseModel::StartPeriod(int count, std::optional<DateTime> purchasedDate) {
  Count = count;
  PurchasedDate = purchasedDate.value_or(ServerClock::DateTimeUtcNow());
  // Back to never, so that the month is measured from PurchasedDate until the reward is taken
  // again.
  StorageGrantDate = {};
  Changed(true);
}

void PurchaseModel::SetStorageGrantDateAsNow() {
  StorageGrantDate = ServerClock::DateTimeUtcNow();
  Changed(true);
}

int PurchaseModel::GetStorageGrantAfterMonthRemainSecond() const {
  return SecondsToMonthAfter(IsStorageReceived() ? StorageGrantDate : PurchasedDate);
}

std::string PurchaseModel::GetStorageGrantAfterMonthRemainTime() const {
  if (!IsStorageReceived()) return "";
  return DateTimeUtil::ToFormattedTime_ddhhmmss(SecondsToMonthAfter(StorageGrantDate), ":");
}
