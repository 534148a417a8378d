#include "game/cafe/managers/chest_reward.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/terrain_manager.h"
#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"

FIELDS(ChestReward)

void ChestReward::SetReward(const Item& reward, int wayPointIndex, int rewardIndex, double buffEfficiency) {
  Reward = reward;
  _wayPointIndex = wayPointIndex;
  _rewardIndex = rewardIndex;
  _buffEfficiency = buffEfficiency;
  AddInteractableBubble();
}

void ChestReward::AddInteractableBubble() { ShowBubble(ObjectFactory::GetItemTypeSprite(Reward.ItemType)); }

void ChestReward::OnClickObject() {
  if (UINavigation::IsCurrent(WindowName::Home)) OnClickBubble();
}

void ChestReward::OnClickBubble() {
  OnRemoveInteractableBubble.Raise();
  Reward = GrantedItem();
  Item::AddItem(Reward, ItemChangeReason::ChestReward);
  Saved::CurrentCafe()->RemoveManagerSkillReward(_rewardIndex);
  TerrainManager::Instance()->SetActiveSkillWayPointState(_wayPointIndex, WaypointState::Empty);
  auto place = CameraManager::Instance()->ScreenPointOf(Object().Position());
  CollectEffect::ExecuteEffectWithText(Reward, place);
  Object().Destroy();
}

Item ChestReward::GrantedItem() const {
  double seconds = Reward.Id * _buffEfficiency;
  if (IsCoin(Reward.ItemType)) return {Reward.ItemType, GameLogic::Cafe().IncomePerSecondOf(Reward.ItemType) * seconds};
  return {Reward.ItemType, std::floor(Reward.Amount * _buffEfficiency), Reward.Id};
}

// ---- putting one on the floor

namespace {
ChestReward* CreateChest(auto* row, vec3 position, int wayPointIndex, int rewardIndex, double buffEfficiency) {
  constexpr int rowsPerRarity = 1000;
  SceneObject* model = row ? ObjectFactory::CreateGamePrefab(fmt::format("ChestReward_{}", rewardIndex / rowsPerRarity),
                                                             CafeSceneManager::Instance()->Find("Interactables"))
                           : nullptr;
  if (!model) {
    Log::Error("[ObjectFactory] there is no chest {}", rewardIndex);
    return nullptr;
  }
  model->SetPosition(position);
  auto& chest = model->Add<ChestReward>();
  chest.SetReward(row->RewardItem, wayPointIndex, rewardIndex, buffEfficiency);
  TerrainManager::Instance()->SetActiveSkillWayPointState(wayPointIndex, WaypointState::RewardCreated);
  return &chest;
}
}  // namespace

ChestReward* ObjectFactory::CreateChestRewardObject(vec3 position, int wayPointIndex, int rewardIndex) {
  auto row = DataContainer::Instance()->ChestRewardDict.Find(rewardIndex);
  return CreateChest(row, position, wayPointIndex, rewardIndex, 1);
}

ChestReward* ObjectFactory::CreateManagerRewardObject(vec3 position, int wayPointIndex, int rewardIndex,
                                                      double buffEfficiency) {
  auto row = DataContainer::Instance()->ManagerSkillRewardDict.Find(rewardIndex);
  return CreateChest(row, position, wayPointIndex, rewardIndex, buffEfficiency);
}
