/*
 * Turns a skill into effects on the objects that it helps. TargetsOf maps the skill type and its
 * parameter to a list of objects, each with an effect name and a size, and CreateSkillEffects puts
 * an effect on each. A manager's active skill adds a second effect of its own and borrows the
 * skill camera for a while.
 */
#include "game/cafe/skill_effects.h"

#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/showcase/menu.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/items/skill.h"

namespace {
// The field order matters, because CreateSkillEffects unpacks it by position.
struct Target {
  SceneObject* Object;
  const char* Effect;
  float Size = 1;
};
using Targets = std::vector<Target>;

// Towers with this index or, if it is 0, of these types.
Targets TowersOf(int towerIndex, std::set<TowerType> types) {
  Targets targets;
  // A tower index other than 0 overrides the types, which is why the Dutch cases can pass an empty
  // set. The effect is as large as the space of the tower's seat.
  for (auto tower : Tower::GetAll<Tower>())
    if (towerIndex ? tower->TowerIndex() == towerIndex : types.contains(tower->Type()))
      targets.push_back({&tower->Object(), "SkillBuff_Tower", tower->Seat().GetSpaceRadius()});
  return targets;
}

template <class T>
Targets Each(const std::vector<T*>& components, const char* effect) {
  Targets targets;
  for (auto component : components) targets.push_back({&component->Object(), effect});
  return targets;
}

// The meaning of param depends on the type: a tower index, a menu index or a category. For towers
// and menus 0 means no restriction. Types that are not listed give no targets, so they show
// nothing.
Targets TargetsOf(SkillType type, int param) {
  switch (type) {
    case SkillType::AddTowerSellPrice:
    case SkillType::MultiplyTowerSellPrice:
      return TowersOf(param, {TowerType::Menu, TowerType::Ingredient});
    case SkillType::IncreaseMenuTowerSpeed:
      return TowersOf(param, {TowerType::Menu});
    case SkillType::AddWorkerEfficiency:
      return TowersOf(param, {TowerType::Ingredient});
    case SkillType::AddRestTowerIncome:
      return TowersOf(param, {TowerType::Rest});
    case SkillType::DutchRefill:
    case SkillType::AddDutchTowerEfficiency:
      return TowersOf(TowerId::Dutch, {});
    case SkillType::AddMenuSellPrice:
    case SkillType::MultiplyMenuSellPrice:
      return Each(param ? Menu::GetAllMenus(param) : Menu::GetAllMenus(), "SkillBuff_Menu");
    case SkillType::AddMenuCategorySellPrice:
    case SkillType::MultiplyMenuCategorySellPrice:
      return Each(Menu::GetAllMenusByCategory(param), "SkillBuff_Menu");
    case SkillType::ReduceManagerSkillCoolTime:
      return Each(Scenes::FindAll<ManagerMouse>(), "SkillBuff_Mouse");
    default:
      return {};
  }
}

// A later skill takes the camera over.
Task<> ShowOnSkillCamera(vec3 target) {
  // The position comes by value, so the target may vanish during these four seconds. The camera is
  // placed before it becomes active, so it doesn't start from its last target.
  constexpr double seconds = 4;
  auto cameras = CameraManager::Instance();
  auto camera = cameras->GetCamera(CameraType::Skill);
  if (!camera) co_return;
  camera->Object().SetPosition(CameraManager::GetFocusPosition(target));
  cameras->SetActiveCamera(CameraType::Skill, true);
  co_await Seconds(seconds);
  cameras->SetActiveCamera(CameraType::Skill, false);
}
}  // namespace

void CreateSkillEffects(const Skill& skill) {
  auto targets = TargetsOf(skill.SkillType, skill.TypeParam);
  for (auto& [object, effect, size] : targets) ObjectFactory::CreateEffect(effect, object, object->Position(), size);
  // The check for empty targets also protects targets[0] below.
  if (skill.SkillCasterType != SkillCasterType::ManagerActive || targets.empty()) return;
  for (auto& target : targets) CreateOwnSkillEffect(skill, *target.Object, target.Size);
  CameraManager::Instance()->StartRoutine("Skill", ShowOnSkillCamera(targets[0].Object->Position()));
}

void CreateOwnSkillEffect(const Skill& skill, SceneObject& target, float size) {
  ObjectFactory::CreateEffect(fmt::format("SkillBuff_{}", skill.Index), &target, target.Position(), size);
}
