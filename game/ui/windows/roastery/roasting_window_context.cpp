/*
 * Turns the outcome of a roast into what the roasting window shows, and passes the player's
 * choices on to RoasteryManager, which holds the batch. Reset clears the window's flags,
 * SetMiscInfo then fills in the result, and RefreshSuccessProbability shows the chance of the next
 * roast. The buttons call the manager directly, except that ending a batch early asks for
 * confirmation. The second context presents a single card and uses one flag to tell a tap that
 * hurries the entrance from a tap that closes the window.
 */
#include "game/ui/windows/roastery/roasting_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/bean_id.h"
#include "game/foundation/utilities.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_card_window_context.h"
#include "game/ui/windows/roastery/bean_texts.h"
#include "texts/UI.h"

FIELDS(RoastingWindowContext, HasRoasterSpeech, RoasterSpeechTerm, RoasterCenterPosition, BeanStat, IsBeanStatReady,
       IsFailed, BeanCardSprite, BeforeBeanCardSprite, AdButton, IsRoastable, IsSkipEnable, SuccessProbability,
       SuccessProbabilityColor, IsAdReady, AdSuccessProbability, SuccessProbabilityBonusCost, RoastStageSliderValue,
       SliderColor, Stage1Color, Stage2Color, Stage3Color, Roast, OnClickSkip, AddSuccessProbability, GetCard,
       OpenPreviousBeanCard, OpenBeanCardList)
FIELDS(RoastingResultWindowContext, BeanCardSprite, BeanCardLineSprite, RarityColor, Name, Number, IsBronzeRarity,
       IsSilverRarity, IsGoldRarity, IsPlatinumRarity, ClickTrigger, OnClick, OnCompleteAnimation)

namespace {

const DataTable::RoastConfig& Config() { return DataContainer::Instance()->RoastConfig; }

// The limits are inclusive: 70 gives #4cb050, 69 and 60 give #26a2ad, and 59 gives #ad2626.
Rgba ColorOfChance(int percent) {
  constexpr int safe = 70, fair = 60;
  if (percent >= safe) return Utilities::ColorFromHex("#4cb050");
  return Utilities::ColorFromHex(percent >= fair ? "#26a2ad" : "#ad2626");
}

// The order of the tests sets the priority. A failure on the last roast gets the failure line, not
// a star line, and a last roast is rated by the bean's rarity whatever its result. Earlier roasts
// draw a random line, where any result but Success counts as excellent.
std::string SpeechTermOf(int beanIndex, int stage, RoastResult result) {
  constexpr int successLines = 4, excellentLines = 2;
  if (IsFailedBean(beanIndex)) return ScriptTerms::UI::Roaster_Finish_Fail;
  if (stage == RoastRules::MostRoasts) return fmt::format("UI/Roaster_Finish_{}Star", BeanOf(beanIndex).Rarity);
  if (result == RoastResult::Success) return fmt::format("UI/Roaster_Success_{}", Random::Int(0, successLines));
  return fmt::format("UI/Roaster_Excellent_{}", Random::Int(0, excellentLines));
}

}  // namespace

void RoastingWindowContext::Initialize() {
  AdButton.Set(Make<AdButtonContext>(ScriptTerms::UI::GetPreviousBeanCard, WindowName::Roasting,
                                     [this] { GetPreviousBeanCard(); }));
  BeanStat.Set(Make<BeanStatWindowContext>());
}

void RoastingWindowContext::Dispose() {
  CashWindowContext::Dispose();
  DisposePart(AdButton);
}

// The skip button comes back just with a full reset. The story check stands last so that it
// overrides this: during a story skipping is off whichever way Reset was called.
void RoastingWindowContext::Reset(bool withResetBeanStat) {
  if (withResetBeanStat) {
    BeanStat.Get()->Reset();
    IsSkipEnable.Set(true);
  }
  BeanStat.Get()->IsCardIconActive.Set(false);
  for (auto flag : {&IsBeanStatReady, &IsFailed, &IsRoastable, &HasRoasterSpeech, &IsAdReady}) flag->Set(false);
  if (StoryManager::Instance()->IsPlayingStory()) IsSkipEnable.Set(false);
}

// True withdraws the offer of a better chance; false leaves IsAdReady as it was and does not turn
// it on.
void RoastingWindowContext::RefreshSuccessProbability(int successProbability, bool isDisableAdReady) {
  SuccessProbability.Set(fmt::format("{}%", successProbability));
  SuccessProbabilityColor.Set(ColorOfChance(successProbability));
  SuccessProbabilityBonusCost.Set(fmt::format("<Sprite=\"Cash\" index=0> {}", Config().AdFailProbabilityPrice));
  if (isDisableAdReady) IsAdReady.Set(false);
}

// The flags build on each other, so their order counts: IsFailed is read for IsRoastable, and
// IsRoastable for IsAdReady. Each call can therefore bring the offer back, and a
// RefreshSuccessProbability that should hide it has to come afterwards.
void RoastingWindowContext::SetMiscInfo(int beanIndex, int beforeBeanIndex, int stage, RoastResult roastResult) {
  ShowStage(stage);
  IsBeanStatReady.Set(true);
  IsFailed.Set(IsFailedBean(beanIndex));
  IsRoastable.Set(stage < RoastRules::MostRoasts && !IsFailed.Get());
  IsAdReady.Set(IsRoastable.Get());
  AdSuccessProbability.Set(fmt::format("+{}%", Config().AdFailProbabilityBonus));
  BeanCardSprite.Set(ObjectFactory::GetBeanCardSprite(beanIndex, false));
  HasRoasterSpeech.Set(true);
  RoasterCenterPosition.Set(RoasteryManager::ScreenPointOf("RoasterCenter"));
  RoasterSpeechTerm.Set(SpeechTermOf(beanIndex, stage, roastResult));
  // The earlier bean is looked up just after a failure, so `beforeBeanIndex` need not name a bean
  // otherwise. Its picture depends on the rarity alone.
  if (!IsFailed.Get()) return;
  BeforeBeanCardSprite.Set(ObjectFactory::GetGameSprite(fmt::format("UI_BeanCard_{}", BeanOf(beforeBeanIndex).Rarity)));
}

// Later stages have hotter colours.
void RoastingWindowContext::ShowStage(int stage) {
  static const std::array heats = {"#00B341", "#ff9312", "#ff2f2f"};
  // Stages count from 1 to 3. Any other value makes `at` throw std::out_of_range.
  auto heat = Utilities::ColorFromHex(heats.at(stage - 1));
  // Spreads the stages evenly from 0 to 1. With three roasts at most, stages 1, 2 and 3 give 0,
  // 0.5 and 1; the cast keeps this from being an integer division.
  RoastStageSliderValue.Set(static_cast<float>(stage - 1) / (RoastRules::MostRoasts - 1));
  SliderColor.Set(heat);
  // Reached marks share the current heat instead of keeping their own. Stage 2 paints marks 1 and
  // 2 in #ff9312 and gives mark 3 an empty colour.
  for (int number = 1; auto mark : {&Stage1Color, &Stage2Color, &Stage3Color})
    mark->Set(number++ <= stage ? heat : Rgba{});
}

void RoastingWindowContext::Roast() { RoasteryManager::Instance()->Roast(); }

void RoastingWindowContext::OnClickSkip() { RoasteryManager::Instance()->SkipRoast(); }

void RoastingWindowContext::AddSuccessProbability() { RoasteryManager::Instance()->AddSuccessProbability(); }

void RoastingWindowContext::GetCard() {
  // After a failure or the last roast there is nothing left to risk, so the card is taken without
  // a question.
  if (!IsRoastable.Get()) {
    RoasteryManager::Instance()->CollectBeanCard();
    return;
  }
  auto answer = ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI::Roasting_End_T(),
                                                  .Text = ScriptLocalization::UI::Roasting_End_Exp(),
                                                  .Confirm = ScriptLocalization::UI::Roasting_End_Get(),
                                                  .Cancel = ScriptLocalization::UI::Roasting_End_Goback()});
  // Declining changes nothing: the batch goes on and the window stays as it was.
  Listen(answer, [](bool isConfirmed) {
    if (isConfirmed) RoasteryManager::Instance()->CollectBeanCard();
  });
}

// Not among the bound FIELDS; it is reached through the callback that Initialize gives to
// AdButton.
void RoastingWindowContext::GetPreviousBeanCard() { RoasteryManager::Instance()->CollectBeforeBeanCard(); }

void RoastingWindowContext::OpenPreviousBeanCard() {
  int before = RoasteryManager::Batch().BeforeBeanIndex;
  // Index 0 means that the batch has no earlier bean, so there is nothing to open.
  if (before == 0) return;
  // Filled before the push, so the window opens with the right bean.
  ContextOf<BeanStatWindowContext>()->Show(before);
  UINavigation::Push(WindowName::BeanStat);
}

void RoastingWindowContext::OpenBeanCardList() { BeanCardWindowContext::OpenOverRoastery(); }

// ---- the result

void RoastingResultWindowContext::Dispose() {
  Context::Dispose();
  // Drops the pictures, so that a disposed context does not keep holding them.
  BeanCardSprite.Set({});
  BeanCardLineSprite.Set({});
}

void RoastingResultWindowContext::SetBeanCardImage(int beanIndex) {
  int rarity = BeanOf(beanIndex).Rarity;
  BeanCardSprite.Set(ObjectFactory::GetBeanCardSprite(beanIndex, true));
  BeanCardLineSprite.Set(ObjectFactory::GetBeanCardLineSprite(rarity, IsFailedBean(beanIndex)));
  RarityColor.Set(ObjectFactory::GetRarityColor(rarity));
  IsBronzeRarity.Set(rarity == BeanRarity::Bronze);
  IsSilverRarity.Set(rarity == BeanRarity::Silver);
  IsGoldRarity.Set(rarity == BeanRarity::Gold);
  IsPlatinumRarity.Set(rarity == BeanRarity::Platinum);
  Name.Set(BeanNameOf(beanIndex));
  Number.Set(BeanNumberOf(beanIndex));
  // The same context can show another card later, so each new card has to start unrevealed or its
  // first tap would close it.
  _isRevealed = false;
}

// The flag is tested before it is set, so the first tap just raises the trigger and the second one
// pops the window. OnCompleteAnimation sets the flag as well, so once the entrance has played out
// a single tap closes the card.
void RoastingResultWindowContext::OnClick() {
  if (_isRevealed) UINavigation::Pop();
  ClickTrigger.Raise();
  _isRevealed = true;
}
