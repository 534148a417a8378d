/*
 * Shows the scooped batch, offers another scoop while it is bronze or silver, and fills in the
 * table of chances. OnShowing reads the current batch, so the offer follows its rarity and its
 * select count. Both ways to scoop again first ask CanReselectBean and end in ReselectBean of the
 * RoasteryManager: one after a payment in gems, the other after a rewarded ad. While the ad
 * routine runs, a press on roast is ignored.
 */
#include "game/ui/windows/roastery/bean_select_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/ad_manager.h"
#include "game/data/data_container.h"
#include "game/data/tables/bean_id.h"
#include "game/progression/roastery/roastery_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_texts.h"
#include "texts/UI.h"

FIELDS(BeanSelectWindowContext, Stars, PromotionColor, IsPromotionActive, IsPromotionStarsActive, PromotionText,
       IsAdActive, IsGemRegachaActive, ReselectCostText, AdButton, Roast, ReselectBeanWithGem,
       OpenCoffeeBeanProbability)
FIELDS(BeanProbabilityWindowContext, IsFirstBeanSelectTab, IsBeanReselectTab, FirstGoldProbability,
       FirstSilverProbability, FirstBronzeProbability, SecondGoldProbability, SecondSilverProbability,
       ClickFirstBeanSelectTab, ClickBeanReselectTab, Back)

namespace {
const DataTable::RoastConfig& Config() { return DataContainer::Instance()->RoastConfig; }
Item ReselectCost() { return Item(ItemType::Gem, Config().RoasteryReselectBeanCost); }
std::string Percent(int value) { return fmt::format("{}%", value); }
}  // namespace

void BeanSelectWindowContext::Initialize() {
  AdButton.Set(
      Make<AdButtonContext>(ScriptTerms::UI::PickingAgain, WindowName::BeanSelect, [this] { ReselectBeanWithAd(); }));
  // The cost text is set once, since the price comes from the config and not from the batch.
  ReselectCostText.Set(ReselectCost().ToWithIconString());
}

void BeanSelectWindowContext::Dispose() {
  CashWindowContext::Dispose();
  DisposePart(AdButton);
}

void BeanSelectWindowContext::OnShowing() {
  CashWindowContext::OnShowing();
  auto& batch = RoasteryManager::Batch();
  bool isSilver = batch.Rarity == BeanRarity::Silver;
  bool isOffered = isSilver || batch.Rarity == BeanRarity::Bronze;
  ShowStars(Stars, batch.Rarity);
  // Without a begun batch the colour stays as it was.
  if (batch.HasBegun()) PromotionColor.Set(ObjectFactory::GetRarityColor(batch.Rarity));
  IsPromotionActive.Set(isOffered);
  IsPromotionStarsActive.Set(isSilver);
  // Whatever is not silver gets the second text, but IsPromotionActive shows it for bronze alone.
  PromotionText.Set(isSilver ? ScriptLocalization::UI_GradeGuaranteed::_00()
                             : ScriptLocalization::UI_GradeGuaranteed::_01());
  // The two buttons exclude each other. A silver batch with a BeanSelectCount of 1 gets the ad,
  // with 2 it gets the gem button; a batch that is neither bronze nor silver gets none.
  IsAdActive.Set(isOffered && batch.BeanSelectCount <= 1);
  IsGemRegachaActive.Set(isOffered && batch.BeanSelectCount > 1);
}

void BeanSelectWindowContext::Roast() {
  // A running ad can still end in ReselectBean, which must not hit a batch that is already being
  // roasted.
  if (_ad || RoasteryManager::Instance()->IsBusy()) return;
  UINavigation::PopAll();
  RoasteryManager::Instance()->Roast();
}

void BeanSelectWindowContext::ReselectBeanWithGem() {
  // This check comes before the payment, so that no gems are taken for a scoop that is not
  // possible.
  if (!RoasteryManager::Instance()->CanReselectBean()) return;
  if (!ContextControl::TryPay(ReselectCost(), ItemChangeReason::Roasting)) return;
  RoasteryManager::Instance()->ReselectBean();
}

void BeanSelectWindowContext::ReselectBeanWithAd() {
  // The routine kept in _ad stops a second tap from starting another ad.
  if (!_ad && RoasteryManager::Instance()->CanReselectBean()) _ad = StartRoutine(ReselectAfterAd());
}

Task<> BeanSelectWindowContext::ReselectAfterAd() {
  // If the ad does not answer true, the batch stays as it is.
  if (co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::RoastingStart))
    RoasteryManager::Instance()->ReselectBean();
}

void BeanSelectWindowContext::OpenCoffeeBeanProbability() {
  // The tab is chosen before the push, because the window would otherwise open on the one shown
  // last.
  ContextOf<BeanProbabilityWindowContext>()->ClickBeanReselectTab();
  UINavigation::Push(WindowName::BeanProbability);
}

// ---- the chances

void BeanProbabilityWindowContext::Initialize() {
  FirstGoldProbability.Set(Percent(Config().InitialGoldProbability));
  FirstSilverProbability.Set(Percent(Config().InitialSilverProbability));
  FirstBronzeProbability.Set(Percent(Config().InitialBronzeProbability));
  SecondGoldProbability.Set(Percent(Config().SecondGoldProbability));
  SecondSilverProbability.Set(Percent(Config().SecondSilverProbability));
}

void BeanProbabilityWindowContext::ClickFirstBeanSelectTab() {
  IsFirstBeanSelectTab.Set(true);
  IsBeanReselectTab.Set(false);
}

void BeanProbabilityWindowContext::ClickBeanReselectTab() {
  IsFirstBeanSelectTab.Set(false);
  IsBeanReselectTab.Set(true);
}

void BeanProbabilityWindowContext::Back() { UINavigation::Pop(); }
