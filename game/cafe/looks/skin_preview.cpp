/*
 * Links the skins in the save to what the objects wear. A preview puts on its stored skin at the
 * start and again when OnPresentPutOn names its type. EquipSkin changes only the look, whereas the
 * StoreSkin of towers and spots passes the choice to the game logic first and then shows it.
 */
#include "game/cafe/looks/skin_preview.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/looks/skin_controller.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/looks/skin_window_context.h"

FIELDS(SkinPreview)
FIELDS(TowerSkinPreview)
FIELDS(SpotSkinPreview, SkinType, DefaultSkinIndex)

void SkinPreview::Started() {
  InitializeSkin();
  Listen(GameLogic::Skin().OnPresentPutOn, [this](SkinType type) {
    if (type == Type()) InitializeSkin();
  });
}

void SkinPreview::InitializeSkin(int skinTypeIndex) { EquipSkin(GetStoredSkinIndex(skinTypeIndex)); }

void SkinPreview::EquipSkin(int skinIndex) {
  // Wear ignores a skin that is already worn, so calling this again with the same index changes
  // nothing.
  if (auto controller = Object().GetBelow<SkinController>(true)) controller->Wear(skinIndex);
}

int SkinPreview::GetEquippedSkinIndex() const {
  auto controller = Object().GetBelow<SkinController>(true);
  return controller ? controller->GetEquippedId() : SkinController::NoSkin;
}

FocusableObject* SkinPreview::Focusable() const { return Object().Get<FocusableObject>(); }

bool SkinPreview::OpensSkinWindow() const { return Wardrobe::Instance()->IsSkinEditMode(); }

void SkinPreview::OpenSkinWindow() {
  // The context is given this preview before the push, so that it is there when the window opens.
  ContextOf<SkinWindowContext>()->SetSkinWindow(*this);
  UINavigation::Push(WindowName::Skin, {.HidesBefore = true});
}

// ---- towers

Tower& TowerSkinPreview::Tower() const { return *Object().Get<::Tower>(); }
SkinType TowerSkinPreview::Type() const { return Tower().TowerData->SkinType; }
int TowerSkinPreview::GetStoredSkinIndex(int) const { return Tower().Model()->SkinIndex; }

void TowerSkinPreview::StoreSkin(int skinIndex, int) {
  GameLogic::Skin().SetTowerSkin(Tower().Model()->Seat, skinIndex);
  EquipSkin(skinIndex);
}

// ---- spots

void SpotSkinPreview::Started() {
  // Comes first because the base class reads the stored skin of the spot straight away.
  if (auto row = Row()) GameLogic::Cafe().InitializeInteriorSpotIfNotExist(row->Index);
  SkinPreview::Started();
}

// Both the cafe and the type must match, so the same type can have a different row in another
// cafe.
const DataTable::InteriorSpot* SpotSkinPreview::Row() const {
  for (auto& [index, row] : DataContainer::Instance()->InteriorSpotDict)
    if (row.Cafe == SceneControl::CurrentCafeIndex() && row.Type == SkinType) return &row;
  return nullptr;
}

SkinCategory SpotSkinPreview::Category() const {
  bool isBox = SkinType == ::SkinType::TipBox || SkinType == ::SkinType::CheeseTruck;
  return isBox ? SkinCategory::FunctionalObject : SkinCategory::Interior;
}

int SpotSkinPreview::GetStoredSkinIndex(int) const {
  int stored = Row() ? GameLogic::Skin().GetInteriorSpotSkin(Row()->Index) : 0;
  // A stored 0 counts as no choice. With a default of 5, a stored 0 shows 5 and a stored 7 shows
  // 7; a spot without a row shows 5 too.
  return stored == 0 ? DefaultSkinIndex : stored;
}

void SpotSkinPreview::StoreSkin(int skinIndex, int) {
  if (!Row()) return;
  GameLogic::Skin().SetInteriorSpotSkin(Row()->Index, skinIndex);
  EquipSkin(skinIndex);
}

bool SpotSkinPreview::OpensSkinWindow() const {
  // Interior spots open the skin window at any time, the tip box and the cheese truck only in edit
  // mode.
  return Category() == SkinCategory::Interior || SkinPreview::OpensSkinWindow();
}
