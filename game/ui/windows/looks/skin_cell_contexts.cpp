/*
 * Describes what can be dressed and provides the two kinds of cells that the skin window shows:
 * tabs for the things and cells for their skins. A SkinTarget answers whether a thing is open and
 * which names and pictures fit it, and both kinds of cells keep one. Cells don't act on the window
 * themselves: a press raises events, and the window listens to them.
 */
#include "game/ui/windows/looks/skin_cell_contexts.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/cafe/towers/tower.h"
#include "game/data/names.h"
#include "game/logic/boxes/paid_cheese_tower_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/context_control.h"
#include "texts/Skin.h"
#include "texts/UI.h"

FIELDS(SkinTypeCellContext, Icon, IsSelected, IsLocked, SkinTypeInt, PressSelect)
FIELDS(SkinWindowCellContext, SkinIndex, SkinSprite, IsLocked, IsEquipped, IsSelected, IsDefaultSkin, SkinCount,
       ToolTipTrigger, SelectSkin)

namespace {
std::string WithTower(const std::string& text, int towerIndex) {
  return Localization::Fill(text, {{LocalizeParams::Tower, Tower::GetTowerName(towerIndex, 0)}});
}
}  // namespace

// ---- what is dressed

SkinTarget SkinTarget::Of(SkinPreview& preview, int typeIndex) {
  return {&preview, preview.Category(), preview.Type(), typeIndex};
}

// Without a preview there is nothing to dress. The truck and the tip box have conditions of their
// own, towers are open as soon as they exist, and the rest needs at least one prestige.
bool SkinTarget::IsOpen() const {
  if (!Preview) return false;
  if (Type == SkinType::CheeseTruck) return GameLogic::PaidCheeseTower().Level() > 0;
  if (Type == SkinType::TipBox) return GameLogic::Content().IsContentUnlocked(ContentType::TipBox);
  return Category == SkinCategory::Tower || GameLogic::Cafe().GetPrestigeCount() > 0;
}

int SkinTarget::TowerIndex() const {
  // For a tower that is not built, the type index already is the tower index.
  if (!Preview) return TypeIndex;
  // Zero means that the previewed object itself may be the tower. Any other value is a seat, by
  // which the crew's tower is looked up. The result is 0 if no tower is found.
  auto tower = TypeIndex == 0 ? Preview->Object().Get<Tower>() : Tower::GetTower(TypeIndex);
  return tower ? tower->TowerIndex() : 0;
}

std::string SkinTarget::Title() const {
  switch (Category) {
    case SkinCategory::Tower:
      return Tower::GetTowerName(TowerIndex(), 0);
    case SkinCategory::Character:
      if (TypeIndex == 0) return ScriptLocalization::Skin_Type_Worker::Cafe();
      return WithTower(ScriptLocalization::Skin_Type_Worker::Tower(), TowerIndex());
    default:
      return Localization::Text("Skin/Type/" + EnumName(Type));
  }
}

Picture SkinTarget::SpriteOf(int skinIndex) const {
  // Index 0 stands for the original look, which has no skin of its own and so takes its picture
  // from category and type.
  return skinIndex == 0 ? ObjectFactory::GetDefaultSkinSprite(Category, Type) : ObjectFactory::GetSkinSprite(skinIndex);
}

std::string SkinTarget::NameOf(int skinIndex) const {
  if (skinIndex == 0) return Localization::Text(fmt::format("Skin/{}/Default/{}", EnumName(Category), EnumName(Type)));
  return SkinNameOf(skinIndex);
}

// ---- a tab

void SkinTypeCellContext::Initialize() {
  int tower = Target.TowerIndex();
  // A tower index of 0 means that no tower is involved, and the icon then comes from the type.
  Icon.Set(tower ? ObjectFactory::GetTowerSkinTypeSprite(tower) : ObjectFactory::GetSkinTypeSprite(Target.Type));
  SkinTypeInt.Set(static_cast<int>(Target.Type));
  RefreshLock();
  FollowWindow(WindowName::Skin);
}

void SkinTypeCellContext::RefreshLock() {
  IsLocked.Set(!Target.IsOpen());
  // A locked tab must not stay selected.
  if (IsLocked.Get()) IsSelected.Set(false);
}

std::string SkinTypeCellContext::WhyLocked() const {
  if (Target.Type == SkinType::CheeseTruck) return ScriptLocalization::UI_Skin_Warning::NoTruck();
  // The target has a preview but is still locked, so the renovation is what is missing. Without a
  // preview it is the tower.
  if (Target.Preview) return ScriptLocalization::UI_Skin_Warning::NoRemodeling();
  return WithTower(ScriptLocalization::UI_Skin_Warning::NoTower(), Target.TowerIndex());
}

void SkinTypeCellContext::PressSelect(bool isInitialize) {
  // Pressing the selected tab again does nothing. The window relies on this when a change of focus
  // makes it select the same tab once more.
  if (IsSelected.Get()) return;
  if (IsLocked.Get()) {
    ContextControl::ToastSystemMessage(WhyLocked());
    return;
  }
  // Selected before the event is raised, so that a press caused by a listener ends at the check
  // above.
  IsSelected.Set(true);
  OnSelected.Raise(this, isInitialize);
}

// ---- a skin

SkinWindowCellContext::SkinWindowCellContext(SkinTarget target, int skinIndex) : _target(std::move(target)) {
  SkinIndex.Set(skinIndex);
  IsDefaultSkin.Set(skinIndex == 0);
  SkinSprite.Set(_target.SpriteOf(skinIndex));
  Refresh();
}

void SkinWindowCellContext::Refresh() {
  IsEquipped.Set(Wardrobe::IsSkinEquipped(_target.Preview.Get(), SkinIndex.Get(), _target.TypeIndex));
  // The original look is never locked, since nobody has to obtain it.
  IsLocked.Set(!IsDefaultSkin.Get() && !GameLogic::Skin().HasSkin(SkinIndex.Get()));
}

// The lock is not checked here, so a locked skin raises the events and is marked as seen too. The
// first event moves the selection, and the second passes the skin on to be shown.
void SkinWindowCellContext::SelectSkin() {
  OnSelected.Raise(this);
  OnSkinChanged.Raise(SkinIndex.Get());
  GameLogic::Skin().MarkAsSeen({SkinIndex.Get()});
}
