/*
 * Shows the player what a skill helps. The skill type selects towers through a table, or managers
 * directly, and each object found gets an effect at its position. The first of them is remembered,
 * and for a manager's active skill a routine then points the skill camera at it for a few seconds.
 */
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/items/skill.h"

namespace {
// A type that is not in this table marks no towers. The table only narrows by kind of tower; the
// parameter of the skill narrows further.
const std::map<SkillType, std::set<TowerType>> HelpedTowers = {
    {SkillType::AddTowerSellPrice, {TowerType::Menu, TowerType::Ingredient}},
    {SkillType::MultiplyTowerSellPrice, {TowerType::Menu, TowerType::Ingredient}},
    {SkillType::IncreaseMenuTowerSpeed, {TowerType::Menu}},
    {SkillType::AddWorkerEfficiency, {TowerType::Ingredient}},
    {SkillType::DutchRefill, {TowerType::Misc}},
    {SkillType::AddDutchTowerEfficiency, {TowerType::Misc}},
    {SkillType::AddRestTowerIncome, {TowerType::Rest}}};

// A later skill takes the camera over.
Task<> ShowOnSkillCamera(vec3 target) {
  constexpr double seconds = 4;
  auto cameras = CameraManager::Instance();
  auto camera = cameras->GetCamera(CameraType::Skill);
  if (!camera) co_return;
  // The camera is placed before it becomes active, so the view does not start from the place of
  // the previous skill.
  camera->Object().SetPosition(CameraManager::GetFocusPosition(target));
  cameras->SetActiveCamera(CameraType::Skill, true);
  co_await Seconds(seconds);
  cameras->SetActiveCamera(CameraType::Skill, false);
}
}  // namespace

void Skill::CreateSkillEffects() const {
  SceneObject* first = nullptr;
  auto show = [&](const char* effect, SceneObject& target, float size) {
    if (!first) first = &target;
    ObjectFactory::CreateEffect(effect, &target, target.Position(), size);
  };
  // With a parameter of 0, every tower of the listed kinds gets the effect; with 3, only those
  // whose tower index is 3.
  if (auto kinds = HelpedTowers.find(SkillType); kinds != HelpedTowers.end())
    for (auto tower : Tower::GetAll<Tower>())
      if (kinds->second.contains(tower->Type()) && (TypeParam == 0 || TypeParam == tower->TowerIndex()))
        show("SkillBuff_Tower", tower->Object(), tower->Seat().GetSpaceRadius());
  if (SkillType == Type::ReduceManagerSkillCoolTime)
    for (auto manager : Scenes::FindAll<ManagerMouse>()) show("SkillBuff_Mouse", manager->Object(), 1);
  // If nothing was marked there is nothing to look at, and the camera stays where it is.
  if (SkillCasterType == CasterType::ManagerActive && first)
    CameraManager::Instance()->StartRoutine("Skill", ShowOnSkillCamera(first->Position()));
}
