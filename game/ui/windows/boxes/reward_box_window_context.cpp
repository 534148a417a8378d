/*
 * Fills and serves the popups of the tip box and the cheese box, which differ in what Box returns
 * and in how they show the filling time. Refresh copies the box's state into the properties and
 * listens to the box and its logic, so the popup updates itself when the box fills or pays out.
 * Both ways of collecting test the box again, close the popup and then let the box's logic pay.
 */
#include "game/ui/windows/boxes/reward_box_window_context.h"

#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/data/data_container.h"
#include "game/ui/windows/boxes/shop_links.h"
#include "texts/UI.h"

FIELDS(RewardBoxWindowContext, IsFull, MouseCoinReward, IsAdPromotionActive, OpenShopRemoveAdProduct)
FIELDS(TipBoxWindowContext, SliderValue, FullAt)
FIELDS(CheeseBoxWindowContext, FillingParams)

std::vector<Item> RewardBoxWindowContext::RewardsTimes(int multiplier) const {
  // Needs a box to be there. Refresh and RefreshRewards return early without one, before they show
  // any rewards.
  return Box()->Logic().Rewards(multiplier);
}

void RewardBoxWindowContext::Refresh() {
  auto box = Box();
  if (!box) return;
  Listen(box->OnRewardMax, &RewardBoxWindowContext::Refresh);
  auto& logic = box->Logic();
  Listen(logic.OnGetReward, &RewardBoxWindowContext::Refresh);
  RefreshRewards();
  IsFull.Set(box->IsFull);
  ShowOffer({.IsCollectable = box->IsFull,
             .Multiplier = logic.GetAdRewardMultiplier(),
             .Step = logic.AdRewardStep(),
             .IsFreeAd = logic.IsFreeAd});
  IsAdPromotionActive.Set(HasRemoveAdOffer());
}

void RewardBoxWindowContext::RefreshRewards() {
  auto box = Box();
  if (!box) return;
  // The text shows the plain amount, not the multiplied one. Without cheese among the rewards it
  // is left untouched.
  for (auto& reward : box->Logic().Rewards(1))
    if (reward.ItemType == ItemType::MouseCoin) MouseCoinReward.Set(reward.ToWithIconString());
  ShowRewards(box->Logic().GetAdRewardMultiplier());
}

void RewardBoxWindowContext::GetReward() {
  auto box = Box();
  // A press while the box is still filling changes nothing and leaves the popup open.
  if (!box || !box->IsFull) return;
  Leave();
  box->Logic().GetReward();
}

void RewardBoxWindowContext::GetRewardWithAd() {
  auto box = Box();
  if (!box || !box->IsFull) return;
  Leave();
  box->Logic().GetMultipliedReward();
}

void RewardBoxWindowContext::OpenShopRemoveAdProduct() { OpenRemoveAdOffer(); }

// ---- the tip box

void TipBoxWindowContext::Initialize() {
  SetUp(WindowName::TipBox, ScriptTerms::UI::Ad_Reward, {ItemType::Coin, ItemType::Cash});
}

RewardBox* TipBoxWindowContext::Box() const { return TipBox::Get(); }

void TipBoxWindowContext::OnShowing() {
  Refresh();
  if (auto box = Box()) FullAt.Set(box->Logic().FullAt());
  // A second showing without a hide in between keeps the running routine instead of adding
  // another. FullAt is read once per showing, the slider every second.
  if (!_filling) _filling = EverySecond([this] { RefreshFilling(); });
}

void TipBoxWindowContext::RefreshFilling() {
  if (auto box = Box()) SliderValue.Set(box->Logic().ElapsedRatio());
}

// ---- the cheese box

void CheeseBoxWindowContext::Initialize() {
  SetUp(WindowName::CheeseBox, ScriptTerms::UI::Ad_Reward, {ItemType::MouseCoin});
  std::chrono::seconds filling(DataContainer::Instance()->Config.CheeseBoxRewardMaxSecond);
  // Rounded up to whole minutes, so 90 seconds read as 2 and the popup does not promise too short
  // a time.
  FillingParams.Set(LocalizeParams::Value, std::to_string(std::chrono::ceil<std::chrono::minutes>(filling).count()));
}

RewardBox* CheeseBoxWindowContext::Box() const { return CheeseBox::Get(); }
