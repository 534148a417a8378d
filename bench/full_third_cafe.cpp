/*
 * Brings a late game into the third cafe, fills it and throws if anything is missing, so that no
 * benchmark measures a smaller cafe. The helpers work on the current cafe and its scene, so they
 * run only after the change to it. The player then comes back and a minute passes before
 * everything is counted.
 */
#include "bench/full_third_cafe.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/scenery/color_controller.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/data/tables/showcase.h"
#include "game/logic/game_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "tests/app/bundles.h"
#include "tests/see_all_stories.h"

namespace {

// Cafes are counted from 0.
constexpr int ThirdCafe = 2;
const LateStart Everything{.Fame = 10000, .Towers = 100, .MicePerTower = FullCrew};

void OpenAllTerrain() {
  auto cafe = Saved::CurrentCafe();
  // Raises the stage to the highest that any of these seats needs: seats of stages 1, 3 and 2 take
  // a cafe from 0 to 3. The stage never falls, and the terrain is baked once it is final.
  for (auto seat : Scenes::FindAll<TowerSpace>(true))
    cafe->SetTerrainStage(std::max(cafe->TerrainStage, seat->TerrainStage));
  TerrainManager::Instance()->BakeTerrain();
}

void PlaceManagers() {
  // Adds every manager of the table but places only as many as there are seats. The seat number
  // grows only when one is placed.
  for (int seat = 0; auto& [index, manager] : DataContainer::Instance()->ManagerDict) {
    Saved::Managers()->AddManager(index, 1);
    if (seat < ManagerDataModel::MaxManagerCount) Saved::Managers()->PlaceManager(ThirdCafe, seat++, index);
  }
}

void FillShowcase() {
  constexpr int showcase = MainShowcaseOf(ThirdCafe);
  auto& logic = GameLogic::Showcase();
  while (!logic.IsMaxLevel(showcase)) logic.LevelUpShowcase(showcase);
  // Comes after the last level, so that the menus are worked out for the finished showcase.
  logic.CalculateRecommendMenu(showcase);
}

void Require(bool isSo, const char* what) {
  if (!isSo) throw std::runtime_error(fmt::format("the third cafe lacks {}", what));
}

void RequireFullCafe() {
  auto isOfThirdCafe = [](auto& order) { return order.second.CafeId() == ThirdCafe; };
  // The cafe needs at least as many towers as the table has build orders for it.
  Require(std::ssize(Tower::GetAll<Tower>()) >=
              std::ranges::count_if(DataContainer::Instance()->BuildOrderDict, isOfThirdCafe),
          "towers");
  // Ten mice for each ingredient tower: four such towers need at least 40.
  Require(Scenes::FindAll<WorkerMouse>().size() >= FullCrew * Tower::GetAll<IngredientTower>().size(), "mice");
  Require(Scenes::FindAll<ManagerMouse>().size() == ManagerDataModel::MaxManagerCount, "managers");
  Require(GameLogic::Showcase().IsShowcaseFull(MainShowcaseOf(ThirdCafe)), "menus in its showcase");
  Require(UINavigation::IsCurrent(WindowName::Home), "its home screen");
}

}  // namespace

FullThirdCafe::FullThirdCafe() {
  constexpr double minutesToFullSwing = 1;
  Begin(Everything);
  SeeAllStories();
  FetchBundle("Cafe2");
  Saved::Cafes()->PurchaseCafe(ThirdCafe);
  SceneControl::ChangeToCafeScene(ThirdCafe);
  ReachHome();

  OpenAllTerrain();
  AddTowers(Everything);
  PlaceManagers();
  Saved::CurrentCafe()->AddFame(Everything.Fame);
  FillShowcase();
  ComeBack();
  Run(minutesToFullSwing);
  ReachHome();
  // The levels are at their maximum since the first call, so this only works out the menus again,
  // after the minute of play and before the check.
  FillShowcase();
  RequireFullCafe();
}

void FullThirdCafe::ChangeWeather() { Scenes::FindFirst<ColorController>()->NextEnvironmentSetting(); }
