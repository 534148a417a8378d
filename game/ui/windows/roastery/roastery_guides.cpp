/*
 * Ties the points that stories and quests use around the roastery to window paths and to the code
 * that runs when the player taps them. Most taps go through `In`, which finds the window and
 * clears what lies above it, and then call the same contexts and managers as the window's own
 * buttons. Steps that take time, a roast or a change of scene, pause the story first. Some steps
 * also rewrite saved tickets, cards or timers so that the tutorial finds the state it needs. Story
 * events and mission leads at the end use the same helpers or contexts.
 */
#include "game/app/scenes/scene_control.h"
#include "game/data/tables/bean_id.h"
#include "game/logic/game_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_card_window_context.h"
#include "game/ui/windows/roastery/bean_packaging_window_context.h"
#include "game/ui/windows/roastery/bean_select_window_context.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"
#include "game/ui/windows/roastery/roastery_button_context.h"
#include "game/ui/windows/roastery/roasting_window_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/world/world_window_context.h"

// How quests lead to the roastery, and what stories point at and do there. A story that pauses here is resumed by
// RoasteryManager, or by the arrival in the other scene.

namespace {

// TopUpTickets and PrepareFirstBatch test this for null because they also run as SetUp, without
// the window check in `In`. The Click steps dereference it directly and rely on that check.
std::shared_ptr<RoastHomeWindowContext> Home() { return ContextOf<RoastHomeWindowContext>(); }
std::shared_ptr<BeanPackagingWindowContext> Packaging() { return ContextOf<BeanPackagingWindowContext>(); }

// Closes the story above that window, and presses one of its buttons.
Action In(WindowName window, void (*press)()) {
  // Captures by value, so the action can be stored in a GuideSpot and run long after this call has
  // returned.
  return [=] {
    // With the window gone, the tap does nothing, and `press` can count on the window being open.
    if (!UINavigation::ContainsWindow(window)) return;
    UINavigation::PopUntil(window);
    press();
  };
}

// Pauses the story until the step that `Begin` starts has ended. If no step starts, the story continues at once.
template <void (*Begin)()>
void WaitFor() {
  // The pause comes before `Begin`: if the step ended inside `Begin` and resumed the story, a
  // later pause would leave it waiting with nothing to wake it.
  StoryManager::Instance()->PauseStory();
  Begin();
  // IsBusy tells whether `Begin` really started something. A roast that was refused leaves the
  // manager idle, and no end of a step would follow to resume the story.
  if (!RoasteryManager::Instance()->IsBusy()) StoryManager::Instance()->ResumeStory(false, false);
}

// The caller has already started the move, as the argument is evaluated before the pause. An
// answer of false means that no arrival will follow, so the story is resumed here; true leaves
// that to the other scene.
void WaitForArrival(const Answer<bool>& move) {
  auto stories = StoryManager::Instance();
  stories->PauseStory();
  stories->Listen(move, [](bool isThere) {
    if (!isThere) StoryManager::Instance()->ResumeStory(false, false);
  });
}

// ---- the way there and back

void GoToRoastery() {
  // Both refusals return before WaitForArrival, so the story is not paused for a move that never
  // starts.
  if (!HomePartOf<RoasteryButtonContext>()->IsUnlocked.Get() || SceneControl::IsCafeSceneUnloaded()) return;
  UINavigation::PopUntil(WindowName::Home);
  WaitForArrival(SceneControl::ChangeToRoasteryScene());
}

void GoToSecondCafe() {
  // Cafes count from zero, so index 1 is the second one.
  constexpr int secondCafe = 1;
  WaitForArrival(Home()->MoveToCafe(secondCafe));
}

// ---- the first batch

void TopUpTickets() {
  constexpr int enough = 3;
  auto resources = Saved::Resources();
  // Raises the tickets and never lowers them: a player with 1 ends up with 3, a player with 5
  // keeps 5. That lets PrepareFirstBatch and the RoastingStart spot both call it.
  if (!Home() || resources->RoasteryTicket >= enough) return;
  resources->SetRoasteryTicket(enough);
  Home()->Refresh();
}

// The player may have left the tutorial half way, so it starts from scratch.
void PrepareFirstBatch() {
  if (!Home()) return;
  // The order matters: the windows close before the manager is reset, and the tickets wait until
  // home is open again, because TopUpTickets gives up without a RoastHome context and refreshes
  // the one it finds.
  UINavigation::PopAll();
  RoasteryManager::Reset();
  UINavigation::OpenHome();
  TopUpTickets();
  // This empties the whole saved card collection, not just the tutorial's card.
  if (!Saved::BeanCards()->BeanCardModelDict.IsEmpty()) Saved::BeanCards()->ClearBeanCards();
}

void Scoop() { Home()->RoastingContext.Get()->StartRoast(); }
void RoastFirst() { ContextOf<BeanSelectWindowContext>()->Roast(); }
void RoastAgain() { ContextOf<RoastingWindowContext>()->Roast(); }
// Used without WaitFor, unlike the three steps above, so taking the card does not pause the story.
void TakeCard() { RoasteryManager::Instance()->CollectBeanCard(); }

// ---- its card

bool IsTutorialCard(BeanCardContext& card) { return card.BeanIndex == BeanId::SecondRoast; }

// Finds the cell by bean rather than by a fixed position, so it works however the list is sorted.
// Without such a card nothing is pressed.
void PressTutorialCard(const BeanCardListContext& list) {
  if (auto place = list.GetCellChildIndex(BeanId::SecondRoast)) list.Cells[*place]->OnClick();
}

void OpenCardInBook() { PressTutorialCard(*ContextOf<BeanCardWindowContext>()->CardListContext.Get()); }

// ---- the first sale

// The story needs an empty stall, so a running sale is cancelled and its cards come back.
void ShowPackingStall() {
  // Any status but Idle counts, so a finished sale that was not collected is undone too. The cards
  // go back one per bean, and this has to happen before RemoveAllPackagingBeans empties the list
  // that is read here.
  if (GameLogic::BeanCard().GetBeanPackagingStatus() != BeanPackagingStatus::Idle)
    for (int bean : GameLogic::BeanCard().GetPackagingBeans()) Saved::BeanCards()->AddBeanCard(bean, 1);
  Saved::Times()->RemoveCountDownTimer(TimeDataModel::TimerKey::BeanPackagingTime);
  GameLogic::BeanCard().RemoveAllPackagingBeans();
  Home()->SetRoasteryStatusAsPackaging();
  // Checked after the cards have come back, so a tutorial card that was in the bag counts. One is
  // added just when the player has none.
  if (Saved::BeanCards()->GetBeanCardAmount(BeanId::SecondRoast) < 1)
    Saved::BeanCards()->AddBeanCard(BeanId::SecondRoast, 1);
}

void OpenPackaging() { Home()->CoffeeBeanPackagingContext.Get()->OpenPackagingWindow(); }
void OpenCardList() { Packaging()->OpenCardList(); }
void PutCardInBag() { PressTutorialCard(*Packaging()->BeanCardListContext.Get()); }
void CloseCardList() { Packaging()->FinishCardSelect(); }

// The stall has one centre button for both ends of a sale, so the status decides what a tap means.
void SellOrCollect() {
  if (GameLogic::BeanCard().GetBeanPackagingStatus() == BeanPackagingStatus::Done)
    Packaging()->GetReward();
  else
    Packaging()->SaleStart();
}

// The next line of the story shows the finished sale.
void FinishPackaging() {
  // Completing the timer and running its effect are separate steps. IsExecuted keeps the effect
  // from running a second time if it has run already, and the refresh is skipped while the
  // packaging window is closed.
  TimeManager::CompleteTimer(SkippableContent::BeanPackaging);
  auto timer = TimeManager::GetCountDownTimeModelBySkippableContent(SkippableContent::BeanPackaging);
  if (timer && !timer->IsExecuted) timer->Execute();
  if (Packaging()) Packaging()->Refresh();
}

// ---- when it opens

void ShowHomeButton() { HomePartOf<RoasteryButtonContext>()->IsUnlocked.Set(true); }
// Sets the property on the open map and saves nothing here.
void ShowButtonOnMap() { ContextOf<WorldWindowContext>()->WorldCafes[0]->IsRoasteryMovable.Set(true); }

}  // namespace

// Needs no `In`, since GoToRoastery returns to Home itself once its own checks have passed.
ANNOUNCE(GuideSpot{.Type = GuideType::HomeRoastery, .Path = "Home/RoasteryButton", .Click = GoToRoastery});
ANNOUNCE(GuideSpot{.Type = GuideType::BeforeDrip,
                   .Path = "RoastHome/BeforeCafeButton",
                   .Click = In(WindowName::RoastHome, GoToSecondCafe)});
// Spots without a Click, like this one, just give the story a place to point at.
ANNOUNCE(GuideSpot{.Type = GuideType::DripCoffeeBean, .Path = "HandDrip/Contents/Panel"});

// WaitFor takes its step as a template argument, so WaitFor<Scoop> is itself a plain function that
// fits the `press` parameter of `In`.
ANNOUNCE(GuideSpot{.Type = GuideType::RoastingSelectBean,
                   .Path = "RoastHome/RoasteryStatus/Roasting/StartButton",
                   .SetUp = PrepareFirstBatch,
                   .Click = In(WindowName::RoastHome, WaitFor<Scoop>)});
ANNOUNCE(GuideSpot{.Type = GuideType::RoastingStart,
                   .Path = "BeanSelect/StartButton",
                   .SetUp = TopUpTickets,
                   .Click = In(WindowName::BeanSelect, WaitFor<RoastFirst>)});
ANNOUNCE(GuideSpot{.Type = GuideType::RoastingProbability, .Path = "Roasting/RoastingProbability"});
ANNOUNCE(GuideSpot{.Type = GuideType::RoastingOrStop, .Path = "Roasting/Panel/Buttons"});
ANNOUNCE(GuideSpot{.Type = GuideType::RoastingMore,
                   .Path = "Roasting/Panel/Buttons/RoastButton",
                   .Click = In(WindowName::Roasting, WaitFor<RoastAgain>)});
// In this file ShowsStoryAgain goes with clicks that leave the story unpaused. Those built on
// WaitFor or WaitForArrival leave it unset.
ANNOUNCE(GuideSpot{.Type = GuideType::RoastingGet,
                   .Path = "Roasting/Panel/Buttons/GetButton",
                   .Click = In(WindowName::Roasting, TakeCard),
                   .ShowsStoryAgain = true});

ANNOUNCE(GuideSpot::OfApp(GuideType::PhoneBeanCard, AppType::BeanCard));
// The marked cell and the pressed one are looked up separately, by IsTutorialCard and
// PressTutorialCard. Both must keep using the same bean.
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneBeanCardSelect,
                   .Path = "BeanCard/Contents/Scroll View",
                   .Cell = CellOf<BeanCardContext>(IsTutorialCard),
                   .Click = In(WindowName::BeanCard, OpenCardInBook),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneBeanCardOverall, .Path = "BeanCardInfo/StatSide/BeanStat/Overall"});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneBeanCardSkill, .Path = "BeanCardInfo/StatSide/Skills"});

ANNOUNCE(GuideSpot{.Type = GuideType::BeanPackaging,
                   .Path = "RoastHome/PackagingButton",
                   .Click = In(WindowName::RoastHome, ShowPackingStall),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::OpenBeanPackaging,
                   .Path = "RoastHome/RoasteryStatus/CoffeeBeanPackaging/Packaging/IdleButton",
                   .Click = In(WindowName::RoastHome, OpenPackaging),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::BeanCardSelectArea,
                   .Path = "BeanPackaging/SelectedCardPanel/CardLayout",
                   .Click = In(WindowName::BeanPackaging, OpenCardList),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::BeanCardSelect,
                   .Path = "BeanPackaging/CardListPanel/List",
                   .Cell = CellOf<BeanCardContext>(IsTutorialCard),
                   .Click = In(WindowName::BeanPackaging, PutCardInBag),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::BeanPackagingFlavor, .Path = "BeanPackaging/Flavor/FlavorLayout"});
ANNOUNCE(GuideSpot{.Type = GuideType::BeanCardRecommend, .Path = "BeanPackaging/CardListPanel/RecommendButton"});
ANNOUNCE(GuideSpot{.Type = GuideType::BeanCardSelectConfirm,
                   .Path = "BeanPackaging/CardListPanel/SelectButton",
                   .Click = In(WindowName::BeanPackaging, CloseCardList),
                   .ShowsStoryAgain = true});
// One spot serves two moments of the story, starting the sale and collecting its reward, because
// SellOrCollect goes by the status.
ANNOUNCE(GuideSpot{.Type = GuideType::BeanPackagingCenterButton,
                   .Path = "BeanPackaging/SelectedCardPanel/StartButton",
                   .Click = In(WindowName::BeanPackaging, SellOrCollect),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::AssetLayout, .Path = "BeanPackaging/AssetLayout"});

ANNOUNCE(StoryEvent{"Unlock/Roasting", ShowButtonOnMap});
ANNOUNCE(StoryEvent{"ActivateRoastery", ShowHomeButton});
ANNOUNCE(StoryEvent{"BeanPackagingSkip", FinishPackaging});
// Carries no function, just the lists to move, named by path.
ANNOUNCE(StoryEvent{
    .Name = "BeanCardScrollDown",
    .ListMoves = {{"BeanCard/Contents/Scroll View", 1500}, {"BeanPackaging/Contents/CardListPanel/List", 1000}}});

ANNOUNCE(MissionWay{.Type = OnboardingMission::DoRoasting, .Content = ContentType::Roasting, .Lead = [] {
                      SceneControl::ChangeToRoasteryScene();
                    }});
// Packaging is also filed under ContentType::Roasting, as it has no content type of its own here.
ANNOUNCE(MissionWay{.Type = OnboardingMission::DoBeanPackaging, .Content = ContentType::Roasting, .Lead = [] {
                      RoastHomeWindowContext::MoveToPackaging();
                    }});
