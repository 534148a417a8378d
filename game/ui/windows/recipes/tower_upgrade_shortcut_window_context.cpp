/*
 * Lists the built copies of one tower across the cafes and takes the player to the one that is
 * tapped. Open fills the shared window context through SetTower and then pushes the window. Each
 * cell copies the cafe and seat out of the saved tower, and a tap closes the phone, changes scene
 * if needed and clicks the tower there.
 */
#include "game/ui/windows/recipes/tower_upgrade_shortcut_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/tower.h"
#include "game/data/names.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/UI.h"

FIELDS(TowerUpgradeShortcutCellContext, CafeName, Level, TowerSprite, GoToCafe)
FIELDS(TowerUpgradeShortCutWindowContext, TowerName, EmptyText, Cells)

TowerUpgradeShortcutCellContext::TowerUpgradeShortcutCellContext(const TowerModel& tower)
    : CafeName(CafeNameOf(tower.CafeIndex)),
      Level(LevelTextOf(tower.Level)),
      TowerSprite(ObjectFactory::GetTowerSprite(tower.TowerIndex)),
      _cafeIndex(tower.CafeIndex),
      _seat(tower.Seat) {}

void TowerUpgradeShortcutCellContext::GoToCafe() {
  UINavigation::ClosePhone();
  // A matching index is not enough: with the cafe scene unloaded, even the current cafe goes
  // through the scene change below.
  if (_cafeIndex == SceneControl::CurrentCafeIndex() && !SceneControl::IsCafeSceneUnloaded()) {
    TapTower();
    return;
  }
  // The tap waits for the scene change to report success; after a failed change nothing is tapped.
  Listen(SceneControl::ChangeToCafeScene(_cafeIndex), [this](bool isThere) {
    if (isThere) TapTower();
  });
}

void TowerUpgradeShortcutCellContext::TapTower() const {
  // An empty lookup for the seat ends the tap quietly.
  if (auto tower = Tower::GetTower(_seat)) tower->OnClickObject();
}

void TowerUpgradeShortCutWindowContext::Open(int towerIndex, int targetTowerIndex) {
  ContextOf<TowerUpgradeShortCutWindowContext>()->SetTower(towerIndex, targetTowerIndex);
  UINavigation::Push(WindowName::TowerUpgradeShortcut, {.HidesBefore = true});
}

void TowerUpgradeShortCutWindowContext::SetTower(int towerIndex, int targetTowerIndex) {
  TowerName.Set(Tower::GetTowerName(towerIndex, targetTowerIndex));
  // Reads TowerName back, so the name has to be set first.
  EmptyText.Set(WithValue(ScriptLocalization::UI::Require_Exp(), TowerName.Get()));
  std::vector<const TowerModel*> copies;
  for (auto& tower : Saved::Towers()->TowerModelDict)
    if (tower.TowerIndex == towerIndex) copies.push_back(&tower);
  // Orders by cafe and keeps the saved order within one: cafes 2, 0, 2 become 0, 2, 2.
  std::ranges::stable_sort(copies, {}, &TowerModel::CafeIndex);
  DisposeAll(Cells);
  for (auto tower : copies) Cells.Add(Make<TowerUpgradeShortcutCellContext>(*tower));
}

void TowerUpgradeShortCutWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(Cells);
}
