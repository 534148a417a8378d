/*
 * Condenses the cafe, resource and user tables into a few figures and compares two such summaries.
 * Save times are compared as text, so ServerTimeFormat must sort in the order of time.
 */
#include "game/save/cafe_summary.h"

#include "services/game_server.h"

#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"

// The latest of the three stamps wins; an empty one sorts before all others.
CafeSummary::CafeSummary(const CafeDataModel& cafes, const ResourceDataModel& resources, const UserDataModel& user)
    : Cafes(cafes.CafeModelDict.Count()),
      Fame(cafes.GetOverallFame()),
      Gems(resources.Gem()),
      Cash(resources.Cash),
      SecondsPlayed(user.SecondsPlayed),
      SavedAt(std::max({cafes.SavedAt, resources.SavedAt, user.SavedAt})) {}

CafeSummary CafeSummary::OfDevice() { return {*Saved::Cafes(), *Saved::Resources(), *Saved::User()}; }

void CafeSummary::Store(SaveFields& save) {
  save("cf", Cafes, "fm", Fame, "gem", Gems, "csh", Cash, "sec", SecondsPlayed, "at", SavedAt);
}

// An empty or unreadable stamp gives a default DateTime.
DateTime CafeSummary::LastPlayed() const {
  return DateTime::Parse(SavedAt, ServerTimeFormat, DateTime::Utc).value_or(DateTime());
}

bool CafeSummary::HasGoneOnSince(const CafeSummary& earlier) const {
  constexpr int glance = 20 * 60;  // seconds; an idle cafe is saved every ten minutes until the server refuses it
  if (SavedAt <= earlier.SavedAt) return false;
  // Any changed figure suffices. With equal figures, 1199 seconds of difference are too few and
  // 1200 are enough.
  return std::tie(Cafes, Fame, Gems, Cash) != std::tie(earlier.Cafes, earlier.Fame, earlier.Gems, earlier.Cash) ||
         std::abs(SecondsPlayed - earlier.SecondsPlayed) >= glance;
}
