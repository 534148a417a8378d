/*
 * Runs a popup that offers a reward as it is or multiplied for an ad. SetUp makes the ad button,
 * the counters and the listeners, ShowRewards writes both amounts, and ShowOffer decides which
 * ways to take or leave the reward are open. The flag _isCollectable, set by the offer, closes the
 * way back.
 */
#include "game/ui/windows/boxes/collect_popup_context.h"

#include "game/progression/skill_manager.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "texts/UI.h"

FIELDS(CollectPopupContext, Rewards, ResourceItemCells, IsGrantableWithoutMultiple, IsFreeAd, AdRewardButtonText,
       AdRewardMultiplier, AdRewardColor, AdButton, GetReward)

void CollectPopupContext::SetUp(WindowName window, const std::string& adTerm, const std::vector<ItemType>& counters) {
  AdButton.Set(Make<AdButtonContext>(adTerm, window, [this] { GetRewardWithAd(); }));
  AddCounters(ResourceItemCells, window, counters);
  Listen(SkillManager::Instance()->OnSkillAdded, &CollectPopupContext::OnSkillChanged);
  Listen(SkillManager::Instance()->OnSkillRemoved, &CollectPopupContext::OnSkillChanged);
}

void CollectPopupContext::OnSkillChanged() {
  // Changes of skills are ignored while the window is hidden, so the rewards must be refreshed
  // when it is shown.
  if (IsWindowVisible()) RefreshRewards();
}

void CollectPopupContext::Dispose() {
  WindowContext::Dispose();
  DisposePart(AdButton);
  DisposeAll(ResourceItemCells);
}

void CollectPopupContext::ShowRewards(int multiplier) {
  DisposeAll(Rewards);
  for (auto& item : RewardsTimes(1)) Rewards.Add(Make<StringContext>(item.ToWithIconString()));

  std::string multiplied;
  // The multiplied items share one text, with a space before each item but the first.
  for (auto& item : RewardsTimes(multiplier)) multiplied += (multiplied.empty() ? "" : " ") + item.ToWithIconString();
  AdRewardMultiplier.Set(multiplied);
}

void CollectPopupContext::ShowOffer(const Offer& offer) {
  constexpr std::array colors{"#0da861", "#e4a743", "#f14a3b"};
  constexpr double pause = 2;  // time to read the better offer
  _isCollectable = offer.IsCollectable;
  AdRewardButtonText.Set(WithValue(ScriptLocalization::UI::GetReward_ADTriple(), offer.Multiplier));
  // Step must be 0, 1 or 2; at() throws for anything else.
  AdRewardColor.Set(*Rgba::Parse(colors.at(offer.Step)));

  IsFreeAd.Set(offer.IsFreeAd);
  IsGrantableWithoutMultiple.Set(false);
  // A delay left from an earlier offer would otherwise bring the plain button too soon, or bring
  // it during a free ad, which shows none.
  StopRoutine(_plainButtonDelay);
  if (!offer.IsFreeAd) _plainButtonDelay = After(Seconds(pause), [this] { IsGrantableWithoutMultiple.Set(true); });
  // Cancelling follows the same rule as the back button: an offer that can be collected can't be
  // left without taking it.
  if (IsWindowVisible()) ContextOf<FocusModeWindowContext>()->IsCancelActive.Set(!offer.IsCollectable);
}

void CollectPopupContext::Leave() {
  // Keeps the delay from switching the plain button on after the popup was left.
  StopRoutine(_plainButtonDelay);
  ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
}

void CollectPopupContext::OnBackRequested() {
  if (!_isCollectable) Leave();
}
