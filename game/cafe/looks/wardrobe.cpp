/*
 * Collects the objects of the loaded scenes that can be dressed, tells which skin is stored for
 * them, and starts the edit mode. The list is built anew on each call, so its pointers are meant
 * for use at once and not for keeping.
 */
#include "game/cafe/looks/wardrobe.h"

#include "game/cafe/focusable_object.h"
#include "game/cafe/looks/skin_controller.h"
#include "game/cafe/looks/skin_preview.h"
#include "game/cafe/looks/worker_skin_setter.h"
#include "game/cafe/towers/tower.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"

void Wardrobe::InitializeSkins() {
  for (auto preview : Scenes::FindAll<SkinPreview>(true)) preview->InitializeSkin();
  for (auto setter : Scenes::FindAll<WorkerSkinSetter>(true)) setter->InitializeSkin();
}

std::vector<SkinPreview*> Wardrobe::GetCurrentSceneSkinPreviews() {
  auto towers = Scenes::FindAll<TowerSkinPreview>(true);
  // Pairs compare their first values first, and false comes before true: towers of the type
  // DripCoffee lead, and the others follow by their index.
  std::ranges::stable_sort(towers, {}, [](auto preview) {
    return std::pair(preview->Type() != SkinType::DripCoffee, preview->Tower().TowerIndex());
  });
  auto spots = Scenes::FindAll<SpotSkinPreview>(true);
  // Has to happen before the sort, which reads the Order of each row.
  std::erase_if(spots, [](auto spot) { return !spot->Row(); });
  // The tip box and the cheese truck come before the interior, and each group is sorted by Order.
  std::ranges::stable_sort(
      spots, {}, [](auto spot) { return std::pair(spot->Category() == SkinCategory::Interior, spot->Row()->Order); });
  std::vector<SkinPreview*> previews(towers.begin(), towers.end());
  previews.insert(previews.end(), spots.begin(), spots.end());
  return previews;
}

int Wardrobe::GetEquippedSkinIndex(const SkinPreview* preview, int skinTypeIndex) {
  // The stored skin can differ from the one on show, because EquipSkin changes the look without
  // storing it.
  return preview ? preview->GetStoredSkinIndex(skinTypeIndex) : SkinController::NoSkin;
}

bool Wardrobe::IsSkinEquipped(const SkinPreview* preview, int skinIndex, int skinTypeIndex) {
  return preview && GetEquippedSkinIndex(preview, skinTypeIndex) == skinIndex;
}

void Wardrobe::OpenInteriorWindow(SkinPreview* start) {
  auto previews = GetCurrentSceneSkinPreviews();
  if (!start && !previews.empty()) start = previews[0];
  if (!start || !start->Focusable()) return;
  // Set before Focus, because previews consult the mode to decide whether the skin window opens,
  // and after the check above, so that a failed start does not leave it on.
  SetSkinEditMode(true);
  start->Focusable()->Focus(true);
  if (GameLogic::Cafe().GetPrestigeCount() > 0) StoryManager::Instance()->PlayHint(StoryId::Interior);
}
