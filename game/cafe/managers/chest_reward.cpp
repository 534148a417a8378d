/*
 * Puts a skill's chest on the floor and pays out its reward when the player opens it. A factory
 * function finds the row of the reward, picks free ground, builds the model and hands the row's
 * item to SetReward, which also raises the bubble. The index stays with the chest, because opening
 * it has to strike that index from the cafe's save, in the list that IsFromManager selects.
 */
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

void ChestReward::SetReward(const Item& reward, int rewardIndex, double buffEfficiency) {
  Reward = reward;
  _rewardIndex = rewardIndex;
  _buffEfficiency = buffEfficiency;
  AddInteractableBubble();
}

void ChestReward::AddInteractableBubble() { ShowBubble(ObjectFactory::GetItemTypeSprite(Reward.ItemType)); }

void ChestReward::OnClickObject() {
  if (UINavigation::IsCurrent(WindowName::Home)) OnClickBubble();
}

// Reward becomes the granted item before it is added, so the save and the effect get the same
// amount. The screen position is read while the object still exists.
void ChestReward::OnClickBubble() {
  OnRemoveInteractableBubble.Raise();
  Reward = GrantedItem();
  Item::AddItem(Reward, ItemChangeReason::ChestReward);
  if (IsFromManager)
    Saved::CurrentCafe()->RemoveManagerSkillReward(_rewardIndex);
  else
    Saved::CurrentCafe()->RemoveChestReward(_rewardIndex);
  auto place = CameraManager::Instance()->ScreenPointOf(Object().Position());
  CollectEffect::ExecuteEffectWithText(Reward, place);
  Object().Destroy();
}

// For coins the id turns into income: 600 at an efficiency of 1.5 pays 900 seconds of the present
// yield. Other items scale their amount and round down, so 3 at 1.5 gives 4.
Item ChestReward::GrantedItem() const {
  double seconds = Reward.Id * _buffEfficiency;
  if (IsCoin(Reward.ItemType)) return {Reward.ItemType, GameLogic::Cafe().YieldPerSecond(Reward.ItemType) * seconds};
  return {Reward.ItemType, std::floor(Reward.Amount * _buffEfficiency), Reward.Id};
}

// ---- putting one on the floor

namespace {
// The nearest ground that is clear of other chests and of the places where managers wait.
vec3 RoomNear(vec3 position) {
  // Tries rings 4.6 metres apart, the nearest first, with a place every 30 degrees. The last ring
  // lies at 36.8 metres; if nothing is free there either, the chest lands on the given position
  // itself.
  constexpr float apart = 4.6f, reach = 40;  // metres
  constexpr int directions = 12;
  std::vector<vec3> taken = TerrainManager::Instance()->GetActiveSkillWayPoints();
  for (auto chest : Scenes::FindAll<ChestReward>()) taken.push_back(chest->Object().Position());
  for (float distance = apart; distance < reach; distance += apart) {
    for (int direction = 0; direction < directions; direction++) {
      auto place = position + FromDegrees({0, direction * 360.f / directions, 0}) * vec3(distance, 0, 0);
      auto isClear = [&](vec3 other) { return glm::distance(place, other) >= apart; };
      if (std::ranges::all_of(taken, isClear) && Ground::AreaAt(place, 0.5f)) return place;
    }
  }
  return position;
}

ChestReward* CreateChest(auto* row, vec3 position, int rewardIndex, double buffEfficiency) {
  // Index 2003 uses the model ChestReward_2. An unknown row leaves the model null as well, so one
  // check covers both, and row can be read after it.
  constexpr int rowsPerRarity = 1000;
  auto place = RoomNear(position);
  SceneObject* model = row ? ObjectFactory::CreateGamePrefab(fmt::format("ChestReward_{}", rewardIndex / rowsPerRarity),
                                                             CafeSceneManager::Instance()->Find("Interactables"))
                           : nullptr;
  if (!model) {
    Log::Error("[ObjectFactory] there is no chest {}", rewardIndex);
    return nullptr;
  }
  model->SetPosition(place);
  auto& chest = model->Add<ChestReward>();
  chest.SetReward(row->RewardItem, rewardIndex, buffEfficiency);
  return &chest;
}
}  // namespace

ChestReward* ObjectFactory::CreateChestRewardObject(vec3 position, int rewardIndex) {
  return CreateChest(DataContainer::Instance()->ChestRewardDict.Find(rewardIndex), position, rewardIndex, 1);
}

ChestReward* ObjectFactory::CreateManagerRewardObject(vec3 position, int rewardIndex, double buffEfficiency) {
  auto row = DataContainer::Instance()->ManagerSkillRewardDict.Find(rewardIndex);
  auto chest = CreateChest(row, position, rewardIndex, buffEfficiency);
  if (chest) chest->IsFromManager = true;
  return chest;
}
