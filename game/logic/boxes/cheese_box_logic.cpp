/*
 * Works out the cheese for one cafe and hands it over, while the base classes do the timing, the
 * ad and the emptying.
 */
#include "game/logic/boxes/cheese_box_logic.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/time_data_model.h"

CheeseBoxLogic::CheeseBoxLogic(int cafeIndex)
    : RewardBoxLogic(TimeDataModel::TimerKey::CheeseBox, cafeIndex, AdEntryPoint::Magician) {}

int CheeseBoxLogic::FillSeconds() const { return DataContainer::Instance()->Config.CheeseBoxRewardMaxSecond; }

std::vector<Item> CheeseBoxLogic::Rewards(int multiplier) const {
  // The fill time plays no part here: changing FillSeconds() alone changes how often the box pays,
  // not how much. The cafe needs a row in the balance table, or at() throws.
  auto cheese = GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin, _cafeIndex) *
                DataContainer::Instance()->BalanceConfigDict.at(_cafeIndex).CheeseBoxRewardMultiply *
                SkillManager::Instance()->GetOverallSkillValue(SkillType::AddCheeseBoxReward);
  return {Item(ItemType::MouseCoin, cheese * multiplier)};
}

void CheeseBoxLogic::Grant(const std::vector<Item>& rewards) {
  for (auto& reward : rewards) Item::AddItem(reward);
  CloudServicesManager::LogDesignEvent("CheeseBox:Ads");
  // Told last, when the items have been added.
  Tell(Deed::EmptyCheeseBox);
}
