/*
 * Fills and animates the windows of a draw and passes taps and skips back to RandomPickManager. A
 * setter first stores the result with the figure hidden, then BeginReveal starts a routine that
 * shows the figure a frame later, raises its effect triggers and sets IsRevealed when the spin is
 * over. The card count of a manager runs beside that routine as a tween; both take their time from
 * RevealSecondsOf, which keeps them in step.
 */
#include "game/ui/windows/managers/gacha_reveal_window_contexts.h"

#include "game/cafe/camera_manager.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/manager_id.h"
#include "game/progression/managers/manager_pick.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/progression/story/story_manager.h"

FIELDS(GachaBaseWindowContext, IsSkipEnable, IsTapToOpen, IsTapToContinue, BoxSkin, OnClickSkip, OnTap)
FIELDS(ManagerGachaRevealWindowContext, Manager, ReceivedAmount, FlavorText, IsRevealed, IsReceiveToken,
       IsRenderManager, IsTapToContinue, BronzeTrigger, SilverTrigger, GoldTrigger, PlatinumTrigger,
       ManagerTokenTrigger, ManagerExpTrigger, OnTap)
FIELDS(InteriorGachaRevealWindowContext, Skin, SkinName, CategoryTypeName, ReceivedTokenAmount, IsRevealed,
       IsReceiveToken, IsRender, TimelineTrigger, TokenEffectTrigger, TokenEffectResetTrigger)

double RevealSecondsOf(int rarity) { return rarity == ManagerRarity::Platinum ? 2.4 : 1.3; }

// ---- the window above a draw

void GachaBaseWindowContext::OnShowing() {
  IsTapToOpen.Set(false);
  IsTapToContinue.Set(false);
}

void GachaBaseWindowContext::SetSkipEnable(bool isEnable) {
  // The story is looked at only now, so one that starts later changes nothing until the next call.
  IsSkipEnable.Set(isEnable && !StoryManager::Instance()->IsPlayingStory());
}

void GachaBaseWindowContext::PlayBox(const std::string& timeline, TimelineEnd end) {
  Window()->Object().GetBelow<TimelinePlayer>(true)->Play(Assets::Get<Timeline>(timeline), end);
}

void GachaBaseWindowContext::OnClickSkip() {
  // OnTap comes here too while delivering, so the flag has to be checked here and not only by the
  // button.
  if (IsSkipEnable.Get()) RandomPickManager::Instance()->SkipRandomPick();
}

void GachaBaseWindowContext::OnTap() {
  if (IsDelivering)
    OnClickSkip();
  else
    RandomPickManager::Instance()->Tap();
}

// ---- a pick

void GachaRevealWindowContext::OnShowing() { CameraManager::Instance()->SetActiveCamera(CameraType::Gacha, true); }
void GachaRevealWindowContext::OnHiding() { CameraManager::Instance()->SetActiveCamera(CameraType::Gacha, false); }

void GachaRevealWindowContext::BeginReveal(double seconds, Action firstFrame) {
  IsRevealed.Set(false);
  StartRoutine("Reveal", RevealRoutine(seconds, std::move(firstFrame)));
}

Task<> GachaRevealWindowContext::RevealRoutine(double seconds, Action firstFrame) {
  // The setter has just hidden the figure; waiting a frame keeps hiding and showing from falling
  // into the same one.
  co_await NextFrame();
  firstFrame();
  co_await Seconds(seconds);
  IsRevealed.Set(true);
}

void ManagerGachaRevealWindowContext::SetManager(const ManagerPick& pick) {
  auto& row = DataContainer::Instance()->ManagerDict.at(pick.Index());
  // The card starts from the state before the draw, so that CountCards has something to count up
  // from. A new manager has no such state and gets a fresh model.
  auto shown = pick.Before.value_or(ManagerModel(row.Index));
  auto cell = Make<ManagerCellContext>(&shown);
  cell->IsNew.Set(!pick.Before);
  // The cell may have switched this on from the old cards; it stays off until the count reaches
  // the needed number.
  cell->IsLevelUpAvailable.Set(false);
  Manager.Set(cell);
  FlavorText.Set(ManagerView::Text(row.Index, "FlavorText"));

  bool isToken = pick.Reward.ItemType != ItemType::Manager;
  IsReceiveToken.Set(isToken);
  ReceivedAmount.Set(isToken ? pick.Reward.ToWithIconString() : fmt::format("+{}", pick.Reward.Amount));
  IsRenderManager.Set(false);
  BeginReveal(RevealSecondsOf(row.Rarity), [this, isToken, rarity = row.Rarity] {
    IsRenderManager.Set(true);
    ManagerView::RaiseRarityTrigger(*this, rarity);
    (isToken ? ManagerTokenTrigger : ManagerExpTrigger).Raise();
  });
  // Has to come after Manager and IsReceiveToken are set, since it reads both.
  CountCards(pick);
}

void ManagerGachaRevealWindowContext::CountCards(const ManagerPick& pick) {
  constexpr auto id = "ManagerGacha";
  constexpr double pause = 0.15, counting = 0.5;
  Tween::StopAll(id);
  auto before = pick.Before.value_or(ManagerModel(pick.Index()));
  if (before.IsMaxLevel()) return;
  // The first card of a new manager is the manager itself: 10 cards add 9 to a new one and 10 to a
  // known one. Tokens add none.
  int gain = IsReceiveToken.Get() ? 0 : static_cast<int>(pick.Reward.Amount) - (pick.Before ? 0 : 1);
  auto show = [cell = Manager.Get(), needed = before.GetMaxExp()](float cards) {
    // The bar is not capped: 8 cards plus 4 with 10 needed end at 1.2 and "12 / 10".
    cell->ExpProportion.Set(cards / static_cast<float>(needed));
    cell->ExpProgress.Set(fmt::format("{} / {}", static_cast<int>(cards), needed));
    cell->IsLevelUpAvailable.Set(static_cast<int>(cards) >= needed);
  };
  // Waits for the spin to end: 1.3 + 0.15 = 1.45 seconds, or 2.55 for platinum.
  Animate<float>(before.Exp, before.Exp + gain, counting, show)
      .Delay(RevealSecondsOf(before.Rarity()) + pause)
      .Curve(Ease::InOutSine)
      .Id(id);
}

void ManagerGachaRevealWindowContext::OnTap() { RandomPickManager::Instance()->Tap(); }

void InteriorGachaRevealWindowContext::SetInfo(int skinIndex, const Item& addedReward) {
  auto& row = DataContainer::Instance()->SkinDict.at(skinIndex);
  Skin.Set(Make<ItemCellContext>(Item(ItemType::Skin, 1, skinIndex)));
  SkinName.Set(SkinNameOf(skinIndex));
  CategoryTypeName.Set(Localization::Text(fmt::format("Skin/{}/{}", EnumName(row.Category), EnumName(row.Type))));
  IsRender.Set(false);
  // The reward is captured by value because the lambda runs a frame after the caller has returned.
  // Bronze stands for the short spin of 1.3 seconds.
  BeginReveal(RevealSecondsOf(ManagerRarity::Bronze), [this, addedReward] {
    bool isToken = addedReward.ItemType != ItemType::Skin;
    IsRender.Set(true);
    IsReceiveToken.Set(isToken);
    ReceivedTokenAmount.Set(isToken ? fmt::format("{}", addedReward.Amount) : "");
    TimelineTrigger.Raise();
    (isToken ? TokenEffectTrigger : TokenEffectResetTrigger).Raise();
  });
}
