/*
 * Stores which skins the mice, towers and interior spots wear, and tells listeners about each
 * change. The setters write to the save first and then raise their event, so a listener that reads
 * the save finds the new skin. A skin that is added to the player's resources comes back through
 * OnSkinAdded, which can put it on automatically. The marks for unseen things are kept apart from
 * this, in Preferences, and share OnNewsChanged.
 */
#include "game/logic/skin_logic.h"

#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

namespace {
constexpr int FirstWallpaper = 20000, FirstFloor = 22000;

// The thousands of a spot's index are its cafe: spot 3012 belongs to cafe 3. The result is null
// when the save has no such cafe.
CafeModel* CafeOfSpot(int interiorSpotIndex) {
  constexpr int spotsPerCafe = 1000;
  return Saved::Cafes()->CafeModelDict.Find(interiorSpotIndex / spotsPerCafe);
}

// The default is evaluated at each call, so a key without a given cafe belongs to the cafe that is
// current at that moment.
std::string PrestigeNewsKey(SkinPlace place, int cafeIndex = GameLogic::Cafe().CurrentCafeIndex()) {
  return fmt::format("RED_DOT_FIRST_PRESTIGE_{}_{}", place == SkinPlace::FittingRoom ? "FITTING_ROOM" : "INTERIOR",
                     cafeIndex);
}
}  // namespace

SkinLogic::SkinLogic() { Listen(*ResourceDataModel::OnSkinAdded, &SkinLogic::OnSkinAdded); }

// ---- what the player owns

bool SkinLogic::HasSkin(int skinIndex) { return Saved::Resources()->SkinDict.contains(skinIndex); }

void SkinLogic::ObtainBranch0Skin() {
  // Skins already owned are skipped, so calling this again adds nothing.
  for (int skin : {FirstWallpaper, FirstFloor})
    if (!HasSkin(skin)) Item::AddItem({ItemType::Skin, 1, skin}, ItemChangeReason::Interior);
}

// The coffee bars wear the present of the first renovation automatically.
void SkinLogic::OnSkinAdded(int skinIndex, bool isFirst) {
  // Further copies of the skin change nothing, so a look chosen in the meantime is kept.
  if (skinIndex != SkinId::MintBar || !isFirst) return;
  auto towers = Saved::Towers();
  // Only bars that still have the original look are dressed; a skin that the player picked stays.
  for (auto& tower : towers->TowerModelDict)
    if (tower.TowerIndex == TowerId::Drip && tower.SkinIndex == 0)
      towers->GetTowerModel(tower.Seat)->SetTowerSkin(skinIndex);
  // Raised once for the whole type, even if no bar needed the change.
  OnPresentPutOn.Raise(SkinType::DripCoffee);
}

// ---- what is worn

int SkinLogic::GetWorkerSkin() { return Saved::CurrentCafe()->WorkerSkinIndex; }

// Falls back to 0, the original look, when the cafe or the spot has no record yet.
int SkinLogic::GetInteriorSpotSkin(int interiorSpotIndex) {
  auto cafe = CafeOfSpot(interiorSpotIndex);
  auto spot = cafe ? cafe->InteriorSpotDict.Find(interiorSpotIndex) : nullptr;
  return spot ? spot->SkinIndex : 0;
}

void SkinLogic::SetWorkerSkin(int skinIndex) {
  Saved::CurrentCafe()->SetWorkerSkin(skinIndex);
  OnSkinChanged.Raise(SkinCategory::Character, SkinType::Worker, skinIndex);
}

void SkinLogic::SetTowerSkin(int seat, int skinIndex) {
  auto tower = Saved::Towers()->GetTowerModel(seat);
  tower->SetTowerSkin(skinIndex);
  // The type of the skin comes from the tower's row in the table, not from the skin itself.
  auto type = DataContainer::Instance()->GetTowerData(tower->TowerIndex)->SkinType;
  OnSkinChanged.Raise(SkinCategory::Tower, type, skinIndex);
}

void SkinLogic::SetTowerWorkerSkin(int seat, int skinIndex) {
  auto tower = Saved::Towers()->GetTowerModel(seat);
  tower->SetWorkerSkin(skinIndex);
  OnTowerWorkerSkinChanged.Raise(tower->TowerIndex, skinIndex);
}

void SkinLogic::SetInteriorSpotSkin(int interiorSpotIndex, int skinIndex) {
  auto type = DataContainer::Instance()->InteriorSpotDict.at(interiorSpotIndex).Type;
  auto cafe = CafeOfSpot(interiorSpotIndex);
  // Without a record of the cafe, nothing is stored and no event is raised.
  if (!cafe) return;
  cafe->AddInteriorSpot(interiorSpotIndex);  // its cafe may never have been loaded
  cafe->InteriorSpotDict.Find(interiorSpotIndex)->SetSkinIndex(skinIndex);
  OnSkinChanged.Raise(SkinCategory::Interior, type, skinIndex);
}

void SkinLogic::DressAll(SkinType type, int skinIndex) {
  // Goes through the table and not the save, so spots without a record are dressed too. Each one
  // raises OnSkinChanged, and OnPresentPutOn follows once at the end.
  for (auto& [index, spot] : DataContainer::Instance()->InteriorSpotDict)
    if (spot.Cafe == GameLogic::Cafe().CurrentCafeIndex() && spot.Type == type) SetInteriorSpotSkin(index, skinIndex);
  OnPresentPutOn.Raise(type);
}

// ---- what the player has not looked at yet

void SkinLogic::AddPrestigeNews(int cafeIndex) {
  // The cafe is passed on explicitly, because it need not be the current one. Both marks are set
  // before the single save and event.
  for (auto place : {SkinPlace::FittingRoom, SkinPlace::Interior})
    Preferences::SetInt(PrestigeNewsKey(place, cafeIndex), 1);
  Preferences::Save();
  OnNewsChanged.Raise();
}

bool SkinLogic::HasPrestigeNews(SkinPlace place) { return Preferences::GetInt(PrestigeNewsKey(place)) == 1; }

void SkinLogic::ClearPrestigeNews(SkinPlace place) {
  // Clears one place of the current cafe; marks of other cafes stay until the player is there.
  Preferences::SetInt(PrestigeNewsKey(place), 0);
  Preferences::Save();
  OnNewsChanged.Raise();
}

void SkinLogic::MarkAsSeen(const std::vector<int>& skinIndexes) {
  // Resets the mark of each skin, then saves and notifies once for the whole list.
  for (int skin : skinIndexes) Preferences::SetInt(ResourceDataModel::NewSkinKey(skin), 0);
  Preferences::Save();
  OnNewsChanged.Raise();
}
