/*
 * Creates the objects of the cafe and the figures shown in windows: an id or name selects a
 * template, which is spawned below a parent and, for cats and mice, given the component that runs
 * it. Towers, ingredients and menus without a template of their own fall back to a more general
 * one and throw only if that is missing too. A cat without a template throws at once, while
 * effects and game prefabs give null.
 */
#include "game/cafe/object_factory.h"

#include "game/app/assets/reference_containers.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/cats/extra_cat.h"
#include "game/cafe/cats/special_cat.h"
#include "game/cafe/cats/visitor_cat.h"
#include "game/cafe/managers/figure_stage.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/data/tables/cat.h"
#include "game/data/tables/recipe.h"
#include "game/data/tables/tower.h"
#include "game/ui/ui_window.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/worker_window_context.h"

namespace ObjectFactory {
namespace {
GameReferenceContainer& Shared() { return GameReferenceContainer::Instance(); }
CafeReferenceContainer& OfCafe() { return CafeReferenceContainer::Instance(); }

// Made on first use and found by name afterwards, so callers always get a parent.
SceneObject* Parent(const std::string& name) {
  auto parent = CafeSceneManager::Instance()->Find(name);
  return parent ? parent : &SceneObject::Create(name);
}

template <class T>
T& SpawnCat(const std::string& name, int catIndex) {
  auto model = OfCafe().PrefabCatDict.Get(name);
  if (!model) throw std::runtime_error("there is no cat " + name);
  auto& cat = model.Spawn(Parent("Cats")).Add<T>();
  cat.Initialize(catIndex);
  return cat;
}

}  // namespace

VisitorCat& CreateVisitorCat() { return SpawnCat<VisitorCat>("Visitor", CatId::Guest); }
ExtraCat& CreateExtraCat() { return SpawnCat<ExtraCat>("Extra", CatId::Guest); }
SpecialCat& CreateSpecialCat(int catIndex) { return SpawnCat<SpecialCat>(std::to_string(catIndex), catIndex); }

// The parts are chosen by the start of their names: "FurTail" would be coloured, "TailFur" would
// not.
void ColorFur(SceneObject& mouse, Rgba color) {
  for (auto part : mouse.GetAll<Solid>(true))
    if (part->Object().Name.starts_with("Fur")) part->Color = color;
}

WorkerMouse& CreateWorkerMouse(IngredientTower& tower, bool isInvited) {
  auto colleagues = Parent("Workers");
  auto& mouse = Assets::Get<Template>("Worker").Spawn(colleagues);
  static const std::array furs = {"#BDB8C9", "#E9C79C", "#F6EEE4", "#B98A6C", "#F2A05A"};
  // The new mouse is already among the children, hence the minus 1: the first gets colour 0, and
  // the sixth gets 5 % 5, colour 0 again.
  ColorFur(mouse, *Rgba::Parse(furs[(colleagues->ChildCount() - 1) % furs.size()]));  // colleagues differ
  auto& worker = mouse.Add<WorkerMouse>();
  if (isInvited)
    ContextOf<WorkerInviteWindowContext>()->SetWorkerDescription(tower.TowerIndex());
  else
    CafeSceneManager::Instance()->OpenWorkerDoor();
  // The worker sets off for its tower once it is initialized, so the tower has to be known before
  // that.
  worker.SetIngredientTower(tower);
  worker.Initialize(isInvited);
  return worker;
}

static Template ManagerModel(int managerIndex) {
  auto model = Shared().PrefabManagerDict.Get(managerIndex);
  return model ? model : Shared().PrefabManagerDict.Get(0);
}
ManagerMouse* CreateManagerMouse(int managerIndex) {
  auto model = ManagerModel(managerIndex);
  CafeSceneManager::Instance()->OpenWorkerDoor();
  auto& manager = model.Spawn(Parent("Managers")).Add<ManagerMouse>();
  manager.SetManagerData(managerIndex);
  manager.Initialize(false);
  return &manager;
}

SceneObject& CreateTowerObject(int towerIndex, SceneObject& seat) {
  auto kind = KindOfTower(towerIndex);
  int alike = kind == TowerType::Misc ? 0 : FirstTowerOfKind(kind);  // misc towers have nothing in common
  // Its own model comes first, then that of the first tower of its kind, then model 0. A misc
  // tower 7 tries 7, 0 and 0; the repeated lookup does no harm.
  for (int index : {towerIndex, alike, 0})
    if (auto model = OfCafe().PrefabTowerDict.Get(index)) return model.Spawn(&seat);
  throw std::runtime_error(fmt::format("there is no model for the tower {}", towerIndex));
}

SceneObject& CreateIngredientObject(int ingredientIndex, SceneObject& parent) {
  // An ingredient without a model appears as water.
  for (int index : {ingredientIndex, TowerId::Water})
    if (auto model = OfCafe().PrefabIngredientDict.Get(index)) return model.Spawn(&parent);
  throw std::runtime_error("there is no model for ingredients");
}

Template GetMenuPrefab(int menuIndex) {
  for (int index : {menuIndex, RecipeId::Espresso})
    if (auto model = Shared().PrefabMenuDict.Get(index)) return model;
  throw std::runtime_error("there is no model for menus");
}
SceneObject& CreateMenuModel(int menuIndex, SceneObject& parent) { return GetMenuPrefab(menuIndex).Spawn(&parent); }

// ---- for windows, in front of cameras of their own

namespace {
SceneObject& EmptyStageOf(CameraType type) {
  auto& stage = CameraManager::Instance()->GetCamera(type)->Object();
  // A stage shows one object at a time, so the previous one has to go.
  for (auto& old : stage.Children()) old->Destroy();
  return stage;
}

// From its foot to its highest part.
float HeightOf(const SceneObject& menu) {
  float highest = 0;
  // Undoes the menu's own rotation, so that a tilted menu measures the same as an upright one.
  auto upright = glm::inverse(menu.Rotation());
  for (auto solid : menu.GetAll<Solid>()) {
    // The menu's upward direction in the part's own axes; its absolute values weigh the part's
    // sizes. A part of 2 by 4 by 2 lying on its side is 2 high, so with its middle at 3 it reaches
    // up to 4.
    auto up = glm::inverse(upright * solid->Object().Rotation()) * vec3(0, 1, 0);
    float middle = (upright * (solid->Object().Position() - menu.Position())).y;
    highest = std::max(highest, middle + glm::dot(glm::abs(up), solid->Size) / 2);
  }
  return highest;
}
}  // namespace
SceneObject& CreateMenuObject(int menuIndex, float size, float tallest) {
  auto& menu = CreateMenuModel(menuIndex, EmptyStageOf(CameraType::Menu));
  menu.Layer = Names("Menu");
  menu.LocalPosition = {0, 0, 27};
  menu.LocalRotation = FromDegrees({-20, 0, 0});  // seen from above
  if (auto tray = menu.Find("MenuTray")) tray->SetActive(false);
  // Shrinks only menus that would exceed the limit. With size 10 and tallest 12, a height of 2
  // gives 6, while a height of 1 keeps 10. The height is measured before the new scale is set.
  menu.LocalScale = vec3(std::min(size, tallest / HeightOf(menu)));
  return menu;
}
SceneObject& CreateManagerMouseObject(int managerIndex, bool isTimelineLoop, double timelineDelay) {
  auto& manager = FigureStage::Present(ManagerModel(managerIndex));
  // The figure is placed by hand on its stage, so the walker must not move it.
  manager.Get<Walker>()->SetEnabled(false);
  manager.LocalPosition = vec3(0);
  manager.LocalRotation = FromDegrees({0, 180, 0});
  manager.Get<ManagerActs>()->PlayUITimeline(isTimelineLoop, timelineDelay);
  return manager;
}

SceneObject* CreateEffect(const std::string& name, SceneObject* parent, vec3 position, float scale) {
  auto model = Shared().PrefabEffectDict.Get(name);
  if (!model) return nullptr;
  auto& effect = model.Spawn(parent);
  effect.SetPosition(position);
  // Zero counts as not given, since an effect of that scale could not be seen.
  effect.LocalScale = vec3(scale == 0 ? 1 : scale);
  return &effect;
}

void CreateScreenEffect(const std::string& name) {
  // Half the screen size is its middle: 1080 by 1920 gives 540, 960.
  CreateEffect(name, &UIWindow::Get(WindowName::Overlay)->Object(), vec3(Screen::Size() / 2.f, 0));
}

SceneObject* CreateGamePrefab(const std::string& name, SceneObject* parent) {
  auto model = Shared().GamePrefabDict.Get(name);
  return model ? &model.Spawn(parent) : nullptr;
}

SceneObject* CreateCollectEffectObject(vec3 position, SceneObject& parent) {
  auto icon = CreateGamePrefab("Collectee", &parent);
  if (icon) icon->SetPosition(position);
  return icon;
}

Timeline GetPlayableAsset(int towerIndex, const std::string& name) {
  // The tower's own timeline wins over that of the first tower of its kind; if neither is found,
  // the caller gets an empty one.
  for (int index : {towerIndex, FirstTowerOfKind(KindOfTower(towerIndex))})
    if (auto timeline = OfCafe().TowerPlayableAssetDict.Get(index).Get(name)) return timeline;
  return {};
}

}  // namespace ObjectFactory
