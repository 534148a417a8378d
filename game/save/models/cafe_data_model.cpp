/*
 * Holds the player's cafes and which of them is current, and derives the player's level and medals
 * from their fame. Fame itself lives in the CafeModel records and is summed again at each call, so
 * no total has to be kept in step.
 */
#include "game/save/models/cafe_data_model.h"

#include "game/data/data_container.h"
#include "game/save/models/resource_data_model.h"

// Cafe 0 belongs to a new player and matches the initial CurrentCafeIndex.
CafeDataModel::CafeDataModel() { CafeModelDict.Add(std::make_shared<CafeModel>(0)); }

void CafeDataModel::Store(SaveFields& save) { save("cf_mdls", CafeModelDict, "c_idx", CurrentCafeIndex); }

void CafeDataModel::Verify() const {
  auto& cafes = DataContainer::Instance()->CafeDict;
  VerifyKnown(cafes, CurrentCafeIndex, "current cafe");
  for (auto& cafe : CafeModelDict) VerifyKnown(cafes, cafe.Index, "cafe");
}

CafeModel* CafeDataModel::GetCurrentCafeModel() {
  if (auto cafe = CafeModelDict.Find(CurrentCafeIndex)) return cafe;
  // SetCurrentCafeIndex does not check for a record, so a missing one is added here. This lookup
  // can therefore change the table.
  auto& cafe = CafeModelDict.Add(std::make_shared<CafeModel>(CurrentCafeIndex));
  Changed();
  return &cafe;
}

void CafeDataModel::PurchaseCafe(int cafeIndex) {
  if (CafeModelDict.Has(cafeIndex)) return;
  CafeModelDict.Add(std::make_shared<CafeModel>(cafeIndex));
  Changed(true);
}

void CafeDataModel::SetCurrentCafeIndex(int cafeIndex) {
  if (CurrentCafeIndex == cafeIndex) return;
  CurrentCafeIndex = cafeIndex;
  Changed();
}

int CafeDataModel::GetOverallFame() const {
  constexpr int64_t most = std::numeric_limits<int>::max();  // a damaged save may hold any number
  // Two cafes with 2000000000 each would overflow an int; in 64 bits they add up and are then cut
  // to 2147483647.
  int64_t fame = 0;
  for (auto& cafe : CafeModelDict) fame += cafe.Fame;
  return static_cast<int>(std::min(fame, most));
}

int CafeDataModel::CalculateLevel() const { return ResourceDataModel::ConvertExpToLevel(GetOverallFame()); }

int CafeDataModel::CalculateRubyMedalAmountByCafe() const {
  return std::ranges::count_if(CafeModelDict, [](const CafeModel& cafe) {
    return cafe.Fame >= DataContainer::Instance()->FameDict.at(cafe.Index).RequireFame_Star5;
  });
}
