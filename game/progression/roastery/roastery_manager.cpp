/*
 * Takes a batch of beans from the paid scoop through its roasts to a collected card. The batch in
 * the save is the shared state: a step checks that it may run, draws, saves the changed batch and
 * then starts a routine that only shows what was saved. The routine is kept in _step, so that
 * IsBusy blocks the other steps until it ends. Collecting adds the card and resets the batch,
 * which makes room for the next SelectBean.
 */
#include "game/progression/roastery/roastery_manager.h"

#include "game/app/services/ad_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/bean_id.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_card_info_window_context.h"
#include "game/ui/windows/roastery/roasting_window_context.h"
#include "texts/UI.h"

namespace {

const DataContainer& Tables() { return *DataContainer::Instance(); }
std::shared_ptr<RoastingWindowContext> RoastingWindow() { return ContextOf<RoastingWindowContext>(); }

void PlaySound(const std::string& name) { SoundManager::Instance()->Play(SoundChannel::SFX, name); }
void Report(const std::string& event) { CloudServicesManager::LogDesignEvent("Roasting:" + event); }

// The tutorial pauses while the player does what it has asked for, and its draws are fixed.
bool IsTutorial() { return StoryManager::Instance()->IsStoryPaused(); }
void ResumeTutorial() { StoryManager::Instance()->ResumeStory(false, false); }

bool PayTicket() {
  // Checked before the ticket is taken, so a refusal costs nothing.
  if (auto reason = RoasteryManager::WhyNoNewBatch()) {
    ContextControl::ToastSystemMessage(*reason);
    return false;
  }
  Saved::Resources()->AddRoasteryTicket(-1);
  Tell(Deed::RoastBeans);
  return true;
}

void SaveScoop(int rarity) {
  auto batch = Saved::BeanCards()->Batch;
  batch.Rarity = rarity;
  batch.BeanSelectCount++;
  Saved::BeanCards()->SetBatch(batch);
}

// Returns the result for the display, since only the bean it led to is saved. During the tutorial,
// fixed values replace the draw: a success first, then great successes.
RoastResult DrawAndSaveRoast() {
  auto batch = Saved::BeanCards()->Batch;
  auto result = RoastRules::GetRoastResult(batch);
  int bean = RoastRules::GetRoastedBean(result, batch);
  if (IsTutorial()) {
    result = batch.RoastStage == 0 ? RoastResult::Success : RoastResult::GreatSuccess;
    bean = batch.RoastStage == 0 ? BeanId::FirstRoast : BeanId::SecondRoast;
  }
  // Keeps the bean from before this roast, which CollectBeforeBeanCard can give back after a
  // failure.
  batch.BeforeBeanIndex = std::exchange(batch.BeanIndex, bean);
  // Follows the new bean, because a roast can change the rarity and the next draw depends on it.
  batch.Rarity = Tables().CoffeeBeanDict.at(bean).Rarity;
  batch.RoastStage++;
  // The raised chance has gone into the draw above and holds for one roast only.
  batch.IsChanceRaised = false;
  Saved::BeanCards()->SetBatch(batch);
  return result;
}

// Gives the name of the timeline stage, such as RoastGreatSuccess. Failure is the exception, as
// its stage is called RoastFailed.
std::string StageOf(RoastResult result) {
  return result == RoastResult::Fail ? "RoastFailed" : "Roast" + EnumName(result);
}

}  // namespace

const RoastBatch& RoasteryManager::Batch() { return Saved::BeanCards()->Batch; }

void RoasteryManager::Reset() { Saved::BeanCards()->SetBatch({}); }

// ---- the scoop

std::optional<std::string> RoasteryManager::WhyNoNewBatch() {
  if (Saved::Resources()->RoasteryTicket < 1) return ScriptLocalization::UI::Roasting_Limit_Exp();
  // Counts the kinds of cards, not the cards. At the maximum no batch can begin, even if its bean
  // might be of a kind the player already has.
  bool hasRoom = std::ssize(Saved::BeanCards()->BeanCountDict) < Tables().RoastConfig.MaxBeanCardTypeCount;
  if (!hasRoom) return ScriptLocalization::UI::BeanAmount_Error();
  return {};
}

void RoasteryManager::SelectBean() {
  if (IsBusy()) return;
  // An unfinished batch goes on without another ticket.
  if (Batch().HasBegun()) {
    ContinueBatch();
    return;
  }
  if (!PayTicket()) return;
  int rarity = RoastRules::GetBeanRarity(0);
  SaveScoop(IsTutorial() ? BeanRarity::Bronze : rarity);
  Scoop("BeanSelect");
  Report("GachaStart");
}

// Only before the first roast and below gold. The number of scoops is not limited here.
bool RoasteryManager::CanReselectBean() const {
  return !IsBusy() && Batch().HasBegun() && Batch().RoastStage == 0 && Batch().Rarity < BeanRarity::Gold;
}

void RoasteryManager::ReselectBean() {
  if (!CanReselectBean()) return;
  // Passes on the old rarity, from which GetBeanRarity chooses the chances.
  SaveScoop(RoastRules::GetBeanRarity(Batch().Rarity));
  Scoop("BeanReselect");
  Report("ReGacha");
}

// Shows the rarity that is already saved, so SaveScoop has to come first. ContinueBatch uses it to
// show an old scoop again without a new draw.
void RoasteryManager::Scoop(const std::string& stage) {
  DressScoop(Batch().Rarity);
  PlayRoasting(stage);
  UINavigation::PopAll();
  _step = StartRoutine(SelectRoutine());
}

Task<> RoasteryManager::SelectRoutine() {
  constexpr double scooping = 2;
  co_await Seconds(scooping);
  UINavigation::Push(WindowName::BeanSelect);
  // Only after the window is open, so that the tutorial goes on with the bean selection in view.
  ResumeTutorial();
  if (Batch().Rarity == BeanRarity::Gold) PlaySound("Roasting_Pick_2");
  if (Batch().Rarity == BeanRarity::Silver) PlaySound("Roasting_Pick_1");
}

void RoasteryManager::ContinueBatch() {
  if (Batch().RoastStage == 0) {
    Scoop("BeanSelect");
    return;
  }
  UINavigation::PopAll();
  RoastingWindow()->Reset(true);
  RoastingWindow()->SetStorySkipEnable(false);
  UINavigation::Push(WindowName::Roasting);
  // The save does not tell a great success from a success, so a continued batch is shown as a
  // success unless its bean is a failed one.
  ShowRoastedBean(IsFailedBean(Batch().BeanIndex) ? RoastResult::Fail : RoastResult::Success);
}

// ---- the drum

void RoasteryManager::Roast() {
  if (IsBusy() || !RoastRules::CanRoast(Batch())) return;
  // Clears a skip pressed before this roast, which would otherwise end the drum's wait at once.
  _isSkipRoast = false;
  // Reported before the draw, which raises the stage: the second roast is sent as GoAhead:1.
  Report(Batch().RoastStage == 0 ? "GameStart" : fmt::format("GoAhead:{}", Batch().RoastStage));
  // The outcome is drawn and saved before the routine starts, so closing the game during the
  // animation cannot change it.
  _step = StartRoutine(RoastRoutine(DrawAndSaveRoast()));
}

Task<> RoasteryManager::RoastRoutine(RoastResult result) {
  constexpr double pouring = 1.7;
  RoastingWindow()->Reset(true);
  // The stage was raised when the roast was saved, so 1 means that the first roast is being shown.
  bool isFirst = Batch().RoastStage == 1;
  if (isFirst) {
    PlayRoasting("Scoop");
    co_await Seconds(pouring);
    UINavigation::Push(WindowName::Roasting, {.HidesBefore = true});
  }
  RawBeans->SetActive(isFirst);
  PlayRoasting(StageOf(result));
  co_await WaitForDrum();

  RoastingWindow()->SetStorySkipEnable(false);
  ContextOf<RoastingResultWindowContext>()->SetBeanCardImage(Batch().BeanIndex);
  UINavigation::Push(WindowName::RoastingResult);
  // The step stays busy until the player has closed the result, and only then do the tutorial and
  // the roasting window go on.
  co_await Until([] { return !UINavigation::ContainsWindow(WindowName::RoastingResult); });
  ResumeTutorial();
  ShowRoastedBean(result);
}

Task<> RoasteryManager::WaitForDrum() {
  constexpr float roasting = 7;
  for (float left = roasting; left > 0 && !_isSkipRoast; left -= Clock::Delta()) co_await NextFrame();
  // Takes back the skip and stops the timeline, which would otherwise play on behind the result.
  // After the full time it is left alone.
  if (std::exchange(_isSkipRoast, false)) RoastingDirector->Stop();
}

void RoasteryManager::ShowRoastedBean(RoastResult result) {
  auto& batch = Batch();
  auto window = RoastingWindow();
  window->BeanStat.Get()->Show(batch.BeanIndex, true);
  PlaySound("Roasting_Make_6");
  window->SetMiscInfo(batch.BeanIndex, batch.BeforeBeanIndex, batch.RoastStage, result);
  // The stage has already moved on, so these are the chances of the next roast.
  window->RefreshSuccessProbability(RoastRules::ChancesOf(batch).Together(), batch.IsChanceRaised);
}

void RoasteryManager::AddSuccessProbability() {
  auto batch = Batch();
  // All conditions come before the payment, so no cash is taken for a raise without effect. At
  // stage 0 there is nothing to raise, because the first roast always succeeds.
  if (IsBusy() || batch.RoastStage == 0 || batch.IsChanceRaised || !RoastRules::CanRoast(batch)) return;
  Item price(ItemType::Cash, Tables().RoastConfig.AdFailProbabilityPrice);
  if (!ContextControl::TryPay(price, ItemChangeReason::Roasting)) return;
  batch.IsChanceRaised = true;
  Saved::BeanCards()->SetBatch(batch);

  // Switched off first, so that the effect starts again even if it is still on from an earlier
  // raise.
  BuffParticleObject->SetActive(false);
  BuffParticleObject->SetActive(true);
  RoastingWindow()->RefreshSuccessProbability(RoastRules::ChancesOf(batch).Together(), true);
  PlaySound("Roasting_Up_0");
  Report(fmt::format("EnhanceProb:{}", batch.RoastStage));
}

// ---- the card

void RoasteryManager::CollectBeanCard() {
  if (!IsBusy() && Batch().RoastStage > 0) Collect(Batch().BeanIndex);
}

void RoasteryManager::CollectBeforeBeanCard() {
  // The first roast cannot fail, so a failed batch has an earlier bean to give back.
  if (!IsBusy() && Batch().RoastStage > 0 && IsFailedBean(Batch().BeanIndex)) _step = StartRoutine(CollectAfterAd());
}

Task<> RoasteryManager::CollectAfterAd() {
  // Without a completed ad the batch stays as it is, and the player can try again or take the
  // failed bean.
  if (!co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::RoastingResult)) co_return;
  Collect(Batch().BeforeBeanIndex);
  Report("BeforeCard");
}

// The index is passed by value, because Reset clears the batch it was read from. The card is saved
// before the batch is thrown away and before anything is shown, so closing the game during the
// display does not lose it.
void RoasteryManager::Collect(int beanIndex) {
  Saved::BeanCards()->AddBeanCard(beanIndex, 1);
  Reset();
  Report(fmt::format("Done:{}", beanIndex));
  int rarity = Tables().CoffeeBeanDict.at(beanIndex).Rarity;
  EventAnalyticsManager::TrackEvent("bean_card_get", {{"item_id", beanIndex}, {"item_rating", rarity}});
  // Not kept in _step, so the manager does not count as busy while the card is shown.
  StartRoutine("Collect", CollectRoutine(beanIndex));
}

Task<> RoasteryManager::CollectRoutine(int beanIndex) {
  constexpr float admiring = 1;
  UINavigation::PopAll();
  ContextOf<BeanCardInfoWindowContext>()->SetBeanCard(beanIndex, {.IsImageSide = true, .IsCollectedNow = true});
  // Lies under the card, so the player is back at the roastery's home when the card closes.
  UINavigation::Push(WindowName::RoastHome);
  UINavigation::Push(WindowName::BeanCardInfo, {.HidesBefore = true});

  auto isClosed = [] { return !UINavigation::ContainsWindow(WindowName::BeanCardInfo); };
  // Shows the picture side for a second and then turns the card, unless the player closes it
  // sooner. The roaster returns to idle and the hint plays only once the card is gone.
  for (float shown = 0; shown < admiring && !isClosed(); shown += Clock::Delta()) co_await NextFrame();
  if (!isClosed()) ContextOf<BeanCardInfoWindowContext>()->Flip();
  while (!isClosed()) co_await NextFrame();
  PlayRoasting("PlayToIdle");
  StoryManager::Instance()->PlayHint(StoryId::BeanPackaging);
}
