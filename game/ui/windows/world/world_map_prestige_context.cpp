/*
 * Runs the renovation popup: it shows the progress towards a renovation, or its rewards and boosts
 * once it is available, and then carries it out. Refresh copies the cafe and its state from the
 * owning window, which must be up to date by then. The press methods move one selection among four
 * flags, and confirming turns it into two choices, ad and gems. DoPrestige asks, checks and
 * charges before it calls Renovate, which the guide for first renovations calls directly.
 */
#include "game/ui/windows/world/world_map_prestige_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/services/ad_manager.h"
#include "game/data/data_container.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/collect_effect.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/world/world_map_window_context.h"
#include "texts/Content.h"
#include "texts/UI.h"

FIELDS(WorldMapPrestigeContext, CellType, PrestigePopupTitle, PartnerLine, PartnerPortrait, ResourceItemCells,
       TowerLevelOverallProgress, TowerLevelOverallSliderValue, NextPrestigeTowerBenefitText, IsTowerBenefitMaxed,
       ExpectedPrestigeToken, ExpectedPrestigeTokenWithAd, ExpectedPrestigeTokenWithGem, ExpectedPrestigeTokenWithBoth,
       TotalPrestigeTokenWithAd, TotalPrestigeTokenWithGem, TotalPrestigeTokenWithBoth, HasReachedReceiveLimit,
       IsDefaultCellActive, IsAdCellActive, IsGemCellActive, AreBothSelected, PrestigeTypeText, AdPrice, AdBesideGems,
       PrestigeCost, PressAdCell, PressGemCell, PressBothCell, PressPrestigeConfirm, PressPrestigeCancel)

namespace Texts = ScriptLocalization;

namespace {
Item GemPriceOf(int cafeIndex) {
  return Item(ItemType::Gem, DataContainer::Instance()->CafeDict.at(cafeIndex).RequirePrestigeGem);
}
}  // namespace

void WorldMapPrestigeContext::Initialize() {
  AddCounters(ResourceItemCells, WindowName::WorldMap, {ItemType::Gem, ItemType::PrestigeToken});
  PrestigeCost.Set(Make<CostContext>(WindowName::WorldMap));
}

void WorldMapPrestigeContext::Dispose() {
  Context::Dispose();
  DisposeAll(ResourceItemCells);
}

void WorldMapPrestigeContext::Refresh() {
  CafeId.Set(_window.CafeIndex.Get());
  IsPurchased.Set(_window.IsPurchased.Get());
  if (_window.IsPrestigeAvailable.Get())
    ShowPrestige();
  else
    ShowGuide();
  PrestigeCost.Get()->SetCost(GemPriceOf(CafeId.Get()));
  // While the buff is valid, the ad boost is labelled as free and the ad's mark beside the gems
  // disappears.
  bool hasAds = !GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd);
  AdPrice.Set(hasAds ? "<sprite=Ad>" : Texts::UI::Free());
  AdBesideGems.Set(hasAds ? "<sprite=Ad> + " : "");
  // This follows ShowPrestige, which has selected the plain renovation. If the limit is reached,
  // Toggle no longer changes that selection.
  CheckPrestigeTokenReachedReceiveLimit();
}

void WorldMapPrestigeContext::ShowGuide() {
  CellType.Set(PrestigePopupType::Guide);
  PrestigePopupTitle.Set(Texts::UI_WorldMap::Warning2());
  PartnerPortrait.Set(ObjectFactory::GetPortrait("Partner", "Surprise"));
  PartnerLine.Set(Texts::UI_WorldMap_Remodeling::_0());
  // The window computed these values in its own refresh, so both places show the same progress.
  TowerLevelOverallSliderValue.Set(_window.TowerLevelOverallSliderValue.Get());
  TowerLevelOverallProgress.Set(_window.TowerLevelOverallProgress.Get());
}

void WorldMapPrestigeContext::ShowPrestige() {
  int cafe = CafeId.Get();
  auto& cafes = GameLogic::Cafe();
  auto& config = DataContainer::Instance()->Config;
  CellType.Set(PrestigePopupType::Prestige);
  PrestigePopupTitle.Set(Texts::UI_WorldMap_Remodeling::Open());
  PartnerPortrait.Set(ObjectFactory::GetPortrait("Partner", "Smile"));
  // Below the maximum the text names the gain of one renovation, from then on the maximum itself.
  // With a step of 10 and a maximum of 50, it says 10 at 40 percent and 50 at 50 percent.
  bool isMaxed = cafes.GetPrestigeIncomePercent(cafe) >= config.MaxIncomeBuffPerPrestige;
  IsTowerBenefitMaxed.Set(isMaxed);
  PartnerLine.Set(isMaxed ? Texts::UI_WorldMap_Remodeling::_2() : Texts::UI_WorldMap_Remodeling::_1());
  NextPrestigeTowerBenefitText.Set(
      Localization::Fill(isMaxed ? Texts::UI_Remodeling_Benefit::Most() : Texts::UI_Remodeling_Benefit::_0(),
                         {{LocalizeParams::Value1,
                           fmt::to_string(isMaxed ? config.MaxIncomeBuffPerPrestige : config.IncomeBuffPerPrestige)}}));

  // The amounts for the ad and the gems are extras on top of the plain one. With 10 plain, 10 for
  // the ad and 20 for gems, the totals are 20, 30 and 40, and the extra for both is 30.
  int plain = cafes.CalculateExpectedPrestigeToken(cafe);
  int forAd = cafes.CalculateExpectedPrestigeTokenWithAd(cafe);
  int forGems = cafes.CalculateExpectedPrestigeTokenWithGem(cafe);
  ExpectedPrestigeToken.Set(cafes.CalculateGainablePrestigeToken(cafe));
  ExpectedPrestigeTokenWithAd.Set(forAd);
  ExpectedPrestigeTokenWithGem.Set(forGems);
  ExpectedPrestigeTokenWithBoth.Set(forAd + forGems);
  TotalPrestigeTokenWithAd.Set(plain + forAd);
  TotalPrestigeTokenWithGem.Set(plain + forGems);
  TotalPrestigeTokenWithBoth.Set(plain + forAd + forGems);
  Select(IsDefaultCellActive);
}

void WorldMapPrestigeContext::CheckPrestigeTokenReachedReceiveLimit() {
  // With room for 50 tokens, an expected 50 already counts as reaching the limit, while 49 does
  // not. Without room both flags can be set, so the warning asks for the first one.
  int room = GameLogic::Cafe().CalculateExpectedPartlyPrestigeToken();
  IsNoGainPrestigeToken.Set(room <= 0);
  IsPrestigeTokenPartlyGainable.Set(GameLogic::Cafe().CalculateExpectedPrestigeToken(CafeId.Get()) >= room);
  HasReachedReceiveLimit.Set(IsNoGainPrestigeToken.Get() || IsPrestigeTokenPartlyGainable.Get());
}

// ---- the boosts

void WorldMapPrestigeContext::PressAdCell() { Toggle(IsAdCellActive); }
void WorldMapPrestigeContext::PressGemCell() { Toggle(IsGemCellActive); }
void WorldMapPrestigeContext::PressBothCell() { Toggle(AreBothSelected); }

// Pressing the selected boost goes back to the plain renovation, so one flag stays set. Once the
// limit is reached, the boosts do not react.
void WorldMapPrestigeContext::Toggle(Property<bool>& cell) {
  if (!HasReachedReceiveLimit.Get()) Select(cell.Get() ? IsDefaultCellActive : cell);
}

// The flags are compared by address, so the argument must be one of these four members. Any other
// property would clear them all.
void WorldMapPrestigeContext::Select(Property<bool>& cell) {
  for (auto each : {&IsDefaultCellActive, &IsAdCellActive, &IsGemCellActive, &AreBothSelected})
    each->Set(each == &cell);
  // When both boosts are selected, the text keeps its previous value.
  if (!AreBothSelected.Get()) SetPrestigeTypeText();
}

void WorldMapPrestigeContext::SetPrestigeTypeText() {
  std::string prefix;
  if (IsAdCellActive.Get()) prefix = Texts::UI_WorldMap::Parts1();
  if (IsGemCellActive.Get()) prefix = Texts::UI_WorldMap::Parts2();
  PrestigeTypeText.Set(prefix + " " + Texts::Content::Remodeling());
}

// ---- doing it

static Task<> ShowRewards(Answer<bool> arrival, std::vector<Item> rewards) {
  // Without an arrival no effect is played. Otherwise the rewards wait until the story leaves a
  // quiet moment at home.
  if (!co_await arrival) co_return;
  co_await StoryManager::Instance()->QuietMomentAtHome();
  for (auto& reward : rewards) CollectEffect::ExecuteEffect(reward);
}

void WorldMapPrestigeContext::Renovate(int cafeIndex, bool withAd, bool withGem) {
  auto& cafes = GameLogic::Cafe();
  // The renovation is done before the journey and does not depend on its result. A player who does
  // not arrive has still renovated the cafe.
  auto rewards = cafes.DoPrestige(cafeIndex, withAd, withGem);
  auto arrival = cafeIndex == cafes.CurrentCafeIndex() ? SceneControl::ReloadCurrentCafeScene()
                                                       : SceneControl::ChangeToCafeScene(cafeIndex);
  cafes.StartRoutine(ShowRewards(arrival, rewards));  // the service waits: the map closes on the way
}

void WorldMapPrestigeContext::PressPrestigeConfirm() {
  // A new routine would take the place of the one that is still waiting for an answer or an ad.
  if (IsBusy()) return;
  bool both = AreBothSelected.Get();
  _prestige = StartRoutine(DoPrestige(CafeId.Get(), both || IsAdCellActive.Get(), both || IsGemCellActive.Get()));
}

void WorldMapPrestigeContext::PressPrestigeCancel() { _window.PressPrestigeCancel(); }

// After a second press the towers are already back at their first level, so nothing happens.
Task<> WorldMapPrestigeContext::DoPrestige(int cafeIndex, bool withAd, bool withGem) {
  if (!GameLogic::Cafe().CanPrestige(cafeIndex)) co_return;
  if (HasReachedReceiveLimit.Get() && !co_await WarnOfReceiveLimit()) co_return;
  // The gems are checked before the ad, so that nobody watches one for a renovation they cannot
  // pay for.
  if (!CanPay(cafeIndex, withGem)) co_return;
  if (withAd && !co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::Prestige)) co_return;
  // The question and the ad take time, in which the gems or the cafe may have changed. Both
  // conditions are therefore checked again right before the gems are taken.
  if (!GameLogic::Cafe().CanPrestige(cafeIndex) || !CanPay(cafeIndex, withGem)) co_return;

  if (withGem) Item::SubtractItem(GemPriceOf(cafeIndex), ItemChangeReason::Prestige);
  Renovate(cafeIndex, withAd, withGem);
  _window.PressPrestigeCancel();
  _window.Refresh();
}

// Without the gem boost there is no price to check.
bool WorldMapPrestigeContext::CanPay(int cafeIndex, bool withGem) {
  return !withGem || ContextControl::CheckEnough(GemPriceOf(cafeIndex));
}

Answer<bool> WorldMapPrestigeContext::WarnOfReceiveLimit() const {
  namespace NoGain = Texts::UI_WorldMap_Remodeling_Warning_NoGain;
  namespace PartlyGain = Texts::UI_WorldMap_Remodeling_Warning_PartlyGain;
  bool isFull = IsNoGainPrestigeToken.Get();
  return ContextControl::OpenConfirmPopup({.Title = isFull ? NoGain::Title() : PartlyGain::Title(),
                                           .Text = isFull ? NoGain::Description() : PartlyGain::Description(),
                                           .Cancel = Texts::UI::Cancel()});
}
