/*
 * Works out coins and cash for one cafe and hands them over, while the base classes do the timing,
 * the ad and the emptying. The coins follow the cafe's income, but the cash comes from a mastery
 * alone.
 */
#include "game/logic/boxes/tip_box_logic.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

TipBoxLogic::TipBoxLogic(int cafeIndex)
    : RewardBoxLogic(TimeDataModel::TimerKey::TipBox, cafeIndex, AdEntryPoint::Tip) {}

int TipBoxLogic::FillSeconds() const { return DataContainer::Instance()->Config.TipBoxRewardMaxSecond; }

// Nobody tips a new cafe that sells nothing yet.
bool TipBoxLogic::CanFill() { return GameLogic::Cafe().HasIncome(ItemType::Coin); }

std::vector<Item> TipBoxLogic::Rewards(int multiplier) const {
  auto masteries = Saved::Masteries();
  // The mastery is a percentage: at 50, an income of 10 per second with a cafe factor of 600 and a
  // skill factor of 1 gives 3,000 coins, or 6,000 with a multiplier of 2.
  float share = static_cast<float>(masteries->GetMasteryValue(MasteryId::TipBoxCoin)) / 100;
  auto coins = GameLogic::Cafe().YieldPerSecond(ItemType::Coin, _cafeIndex) * share *
               DataContainer::Instance()->BalanceConfigDict.at(_cafeIndex).TipBoxRewardMultiply *
               SkillManager::Instance()->GetOverallSkillValue(SkillType::AddTipBoxReward);
  int cash = masteries->GetMasteryValue(MasteryId::TipBoxCash);
  // Both items are listed even when a mastery value of 0 makes their amount 0.
  return {Item(ItemType::Coin, coins * multiplier), Item(ItemType::Cash, cash * multiplier)};
}

void TipBoxLogic::Grant(const std::vector<Item>& rewards) {
  for (auto& reward : rewards) Item::AddItem(reward, ItemChangeReason::TipBox);
  CloudServicesManager::LogDesignEvent("TipBox:Ads");
  Tell(Deed::EmptyTipBox);
}
