/*
 * Keeps one record per season and opens it on first use, whether the player enters, receives
 * tickets or inherits a pass. At the start, records without a turn are dated before the daily
 * reset is listened to.
 */
#include "game/save/models/seasonal_event_data_model.h"

#include "game/data/tables/product_id.h"
#include "game/foundation/server_clock.h"
#include "game/logic/time_manager.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"

void SeasonalEventDataModel::Store(SaveFields& save) { save("s_e_mdl", SeasonalEventModelDict); }

void SeasonalEventDataModel::CalculateOnInitialize() {
  for (auto& season : SeasonalEventModelDict) NoteTurn(season);
  Listen(TimeManager::Instance()->OnDailyReset, [this] {
    for (auto& season : SeasonalEventModelDict) season.OnDailyReset();
  });
}

// Older versions did not tell turns apart. Their season belongs to the turn in which the player last signed in.
void SeasonalEventDataModel::NoteTurn(DiceGameEventModel& season) {
  // A missing start marks an old record. Once it is dated, later purchases no longer make the pass
  // permanent here.
  if (!season.TurnBeganAt.IsNever()) return;
  season.TurnBeganAt = Saved::Attendance()->LastLoginUtcDt;
  season.HasPassForGood = Saved::Shop()->IsPurchased(ProductId::GetSeasonalPackageShopIndex(season.EventIndex));
}

void SeasonalEventDataModel::AddSeasonalEventModel(int seasonIndex) {
  // Callers may repeat this freely: a known season keeps its turn and raises no event.
  if (SeasonalEventModelDict.Has(seasonIndex)) return;
  auto season = std::make_shared<DiceGameEventModel>(seasonIndex);
  season->TurnBeganAt = ServerClock::DateTimeUtcNow();
  SeasonalEventModelDict.Add(season);
  Changed();
  OnSeasonAdded.Raise(seasonIndex);
}

void SeasonalEventDataModel::TakePassesFrom(const SeasonalEventDataModel& dropped, const ShopDataModel& shopOfDropped) {
  for (auto& season : dropped.SeasonalEventModelDict) {
    int pass = ProductId::GetSeasonalPackageShopIndex(season.EventIndex);
    // The dropped save may not have gone through NoteTurn, so a missing turn counts as well.
    bool isForGood = season.HasPassForGood || season.TurnBeganAt.IsNever();  // only older versions have no turns
    if (!isForGood || !shopOfDropped.IsPurchased(pass)) continue;
    AddSeasonalEventModel(season.EventIndex);
    // The exchange sets the flag and returns the old one, so a second transfer stops here.
    if (std::exchange(SeasonalEventModelDict.Find(season.EventIndex)->HasPassForGood, true)) continue;
    // The purchase is counted only if this shop has none, so the count does not grow with each
    // transfer.
    if (!Saved::Shop()->IsPurchased(pass)) Saved::Shop()->AddPurchaseCount(pass);
    Changed(true);
  }
}

void SeasonalEventDataModel::AddSeasonalTicket(int seasonIndex, int amount) {
  AddSeasonalEventModel(seasonIndex);
  SeasonalEventModelDict.Find(seasonIndex)->AddSeasonalTicket(amount);
}
