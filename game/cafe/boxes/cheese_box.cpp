#include "game/cafe/boxes/cheese_box.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(CheeseBox)

CheeseBox::CheeseBox() : RewardBox(TimeDataModel::TimerKey::CheeseBox, AdEntryPoint::Magician) {}

void CheeseBox::Enabled() {
  RewardBox::Enabled();
  if (!IsFull) HideMagician();
}

int CheeseBox::FillSeconds() const { return DataContainer::Instance()->Config.CheeseBoxRewardMaxSecond; }

void CheeseBox::RefreshElapseTimeAndReward() {
  auto& balance = DataContainer::Instance()->BalanceConfigDict.at(GameLogic::Cafe().CurrentCafeIndex());
  MouseCoinReward = GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin) * balance.CheeseBoxRewardMultiply *
                    SkillManager::Instance()->GetOverallSkillValue(SkillType::AddCheeseBoxReward);
}

std::vector<Item> CheeseBox::Rewards(int multiplier) const {
  return {Item(ItemType::MouseCoin, MouseCoinReward * multiplier)};
}

void CheeseBox::Pay(int multiplier) {
  CloudServicesManager::LogDesignEvent("CheeseBox:Ads");
  auto cafe = Saved::CurrentCafe();
  cafe->AddMouseCoin(MouseCoinReward * multiplier, true);
  Tell(Deed::EmptyCheeseBox);
}

void CheeseBox::OnClickObject() {
  if (IsFull) RewardBox::OnClickObject();
}

void CheeseBox::OnFocused() { OpenPopup(WindowName::CheeseBox, StoryId::CheeseBox); }

// ---- the magician

void CheeseBox::ShowFullChange() { StartRoutine("Show", IsFull ? StepOutAndWait() : Conjure()); }

Task<> CheeseBox::StepOutAndWait() {
  Show().SetActive(true);
  co_await PlayOnce("CheeseBox/Full");
  Show().Get<TimelinePlayer>()->Play(Assets::Get<Timeline>("CheeseBox/Idle"), TimelineEnd::Loop);
}

Task<> CheeseBox::Conjure() {
  co_await PlayOnce("CheeseBox/Reward");
  if (UINavigation::IsCurrent(WindowName::CheeseBox)) UINavigation::Pop();
  HideMagician();
}

Task<> CheeseBox::PlayOnce(std::string timeline) {
  auto clip = Assets::Get<Timeline>(timeline);
  Show().Get<TimelinePlayer>()->Play(clip, TimelineEnd::Hold);
  co_await Seconds(clip.Seconds());
}

void CheeseBox::HideMagician() {
  Show().SetActive(false);
  OnRemoveInteractableObject.Raise();
}
