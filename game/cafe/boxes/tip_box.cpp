#include "game/cafe/boxes/tip_box.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

FIELDS(TipBox)

TipBox::TipBox() : RewardBox(TimeDataModel::TimerKey::TipBox, AdEntryPoint::Tip) {}

int TipBox::FillSeconds() const { return DataContainer::Instance()->Config.TipBoxRewardMaxSecond; }

// Nobody tips a new cafe that sells nothing yet.
float TipBox::ElapsedRatio() { return GameLogic::Cafe().HasIncome(ItemType::Coin) ? RewardBox::ElapsedRatio() : 0; }

void TipBox::RefreshElapseTimeAndReward() {
  auto masteries = Saved::Masteries();
  auto& balance = DataContainer::Instance()->BalanceConfigDict.at(GameLogic::Cafe().CurrentCafeIndex());
  float share = static_cast<float>(masteries->GetMasteryValue(MasteryId::TipBoxCoin)) / 100;
  CoinReward = GameLogic::Cafe().YieldPerSecond(ItemType::Coin) * share * balance.TipBoxRewardMultiply *
               SkillManager::Instance()->GetOverallSkillValue(SkillType::AddTipBoxReward);
  CashReward = masteries->GetMasteryValue(MasteryId::TipBoxCash);
}

std::vector<Item> TipBox::Rewards(int multiplier) const {
  return {Item(ItemType::Coin, CoinReward * multiplier), Item(ItemType::Cash, CashReward * multiplier)};
}

void TipBox::Pay(int multiplier) {
  Saved::CurrentCafe()->AddCoin(CoinReward * multiplier);
  Saved::Resources()->AddCash(CashReward * multiplier, ItemChangeReason::TipBox, "");
  CloudServicesManager::LogDesignEvent("TipBox:Ads");
  Tell(Deed::EmptyTipBox);
  Object().Get<Animator>()->Trigger("Pour");
  SoundManager::Instance()->Play(SoundChannel::SFX, "TipBoxRing");
}

// ---- what is seen of it

void TipBox::RefreshMesh() {
  int stage = CoinPileStage(ElapsedRatio());
  auto& pile = *Object().Find("Jar/Coins");
  for (int layer = 0; layer < pile.ChildCount(); layer++) pile.Child(layer)->SetActive(layer < stage);
  ShowOffer();
}

void TipBox::ShowFullChange() { Object().Get<Animator>()->Trigger(IsFull ? "Shake" : "Idle"); }

// It does not call while a story is told beside it.
void TipBox::ShowOffer() {
  auto& tags = *Object().Find("Tags");
  int offer = IsFull && !StoryManager::Instance()->IsPlayingStory() ? AdRewardStep() : -1;
  for (int step = 0; step < tags.ChildCount(); step++) tags.Child(step)->SetActive(step == offer);
}

void TipBox::OnFocused() { OpenPopup(WindowName::TipBox, StoryId::TipBox); }
