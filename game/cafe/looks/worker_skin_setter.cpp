/*
 * Keeps a mouse in the right clothes: the skin of the menu tower that its workplace serves, if
 * that crew has its own, or else the skin shared by all workers. Started listens for changes of
 * both kinds and then puts on the current skin.
 */
#include "game/cafe/looks/worker_skin_setter.h"

#include "game/cafe/looks/skin_controller.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/logic/game_logic.h"
#include "game/logic/skin_logic.h"

FIELDS(WorkerSkinSetter)

// It keeps listening while its mouse is hidden, so that the mouse does not reappear in old clothes.
void WorkerSkinSetter::Started() {
  Listen(GameLogic::Skin().OnSkinChanged, &WorkerSkinSetter::OnSkinChanged);
  Listen(GameLogic::Skin().OnTowerWorkerSkinChanged, &WorkerSkinSetter::OnTowerWorkerSkinChanged);
  InitializeSkin();
}

void WorkerSkinSetter::InitializeSkin() { EquipSkin(SkinOfTower().value_or(GameLogic::Skin().GetWorkerSkin())); }

void WorkerSkinSetter::EquipSkin(int skinIndex) { Object().Get<WorkerSkinController>()->Wear(skinIndex); }

void WorkerSkinSetter::OnSkinChanged(SkinCategory category, SkinType type, int skinIndex) {
  // A new shared skin does not concern a mouse whose tower has a skin of its own.
  if (category == SkinCategory::Character && type == SkinType::Worker && !SkinOfTower()) EquipSkin(skinIndex);
}

void WorkerSkinSetter::OnTowerWorkerSkinChanged(int towerIndex, int skinIndex) {
  // Mice without a workplace, or working for another menu tower, ignore the change.
  if (auto workplace = Workplace(); workplace && workplace->TargetMenuTowerIndex() == towerIndex) EquipSkin(skinIndex);
}

IngredientTower* WorkerSkinSetter::Workplace() const {
  auto worker = Object().GetAbove<WorkerMouse>();
  return worker ? worker->Tower() : nullptr;
}

// Empty if the mouse has no workplace, the workplace has no menu tower, or the crew has no skin of
// its own. An optional keeps this apart from 0, which is the id of the original look.
std::optional<int> WorkerSkinSetter::SkinOfTower() const {
  auto workplace = Workplace();
  auto tower = workplace ? workplace->TargetMenuTower() : nullptr;
  if (!tower || tower->Model()->WorkerSkinIndex == SkinController::NoSkin) return {};
  return tower->Model()->WorkerSkinIndex;
}
