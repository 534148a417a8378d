/*
 * Runs the home screen of the roastery, which shows either the roasting panel or the packaging
 * panel. SwitchTo changes the panel and the scene together, and RoasteryStatus stays None while a
 * gradual switch is under way. While the window is showing, a clock brings the tickets and the
 * roasting panel up to date each second. The packaging panel is refreshed on focus, on a switch to
 * it, and when the clock finds that the sale is over.
 */
#include "game/ui/windows/roastery/roast_home_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/names.h"
#include "game/foundation/pending.h"
#include "game/logic/game_logic.h"
#include "game/progression/roastery/roastery_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/roastery/bean_card_window_context.h"

FIELDS(RoastingContext, IsRoastable, HasWaitingBatch, BeanInfoPosition, StartRoast)
FIELDS(CoffeeBeanPackagingContext, BeanPackagingStatus, PackagingEndTime, OpenPackagingWindow)
FIELDS(RoastHomeWindowContext, BeforeCafeIndex, RoasteryStatus, RoastingContext, CoffeeBeanPackagingContext,
       ResourceItemCells, SetRoasteryStatusAsRoasting, SetRoasteryStatusAsPackaging, OpenCoffeeBeanProbability,
       OpenBeanCardList, OpenWorld, MoveToLastCafe)

namespace {
// How long no panel is shown in a gradual switch. The scene starts its own change at the same
// moment, so the two belong together.
constexpr double StatusTransitionDuration = 1.5;  // seconds
}

void RoastingContext::Refresh() {
  HasWaitingBatch.Set(RoasteryManager::Batch().HasBegun());
  // A waiting batch is enough by itself; otherwise there must be no reason against a new one.
  IsRoastable.Set(HasWaitingBatch.Get() || !RoasteryManager::WhyNoNewBatch());
  BeanInfoPosition.Set(RoasteryManager::ScreenPointOf("BeanInfoPosition"));
}

void RoastingContext::StartRoast() { RoasteryManager::Instance()->SelectBean(); }

void CoffeeBeanPackagingContext::Refresh() {
  BeanPackagingStatus.Set(GameLogic::BeanCard().GetBeanPackagingStatus());
  PackagingEndTime.Set(GameLogic::BeanCard().GetPackagingEndTime());
  RoasteryManager::Instance()->RefreshPackagingTimelineAnimation();
}

void CoffeeBeanPackagingContext::OpenPackagingWindow() {
  UINavigation::Push(WindowName::BeanPackaging, {.KeepsBeforeInteractable = true});
}

Answer<bool> RoastHomeWindowContext::MoveToPackaging() {
  // The context is looked up when this runs, which may be only after the change of scene.
  auto showPackaging = [] { ContextOf<RoastHomeWindowContext>()->SetRoasteryStatusAsPackagingInstantly(); };
  // From elsewhere the scene change takes the callback along. Within the roastery the open windows
  // are closed, the home screen is opened, and the answer is given at once.
  if (SceneControl::CurrentPlace() != ScenePlace::Roastery) return SceneControl::ChangeToRoasteryScene(showPackaging);
  UINavigation::PopAll();
  UINavigation::OpenHome();
  showPackaging();
  return Given(true);
}

void RoastHomeWindowContext::Initialize() {
  RoastingContext.Set(Make<::RoastingContext>());
  CoffeeBeanPackagingContext.Set(Make<::CoffeeBeanPackagingContext>());
  // The status starts as Roasting, so the first counter is the one for tickets.
  RecreateResourceItemCells();
}

void RoastHomeWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(ResourceItemCells);
  DisposePart(RoastingContext);
  DisposePart(CoffeeBeanPackagingContext);
  RoastingContext.Set(nullptr);
  CoffeeBeanPackagingContext.Set(nullptr);
}

void RoastHomeWindowContext::OnShowing() { StartRoutine("Clock", FollowClock()); }

// A ticket may come back, and a sale may end, while the player is here.
Task<> RoastHomeWindowContext::FollowClock() {
  // The first refresh comes at once and the next ones a second apart, until OnHiding stops the
  // routine by its name.
  for (;; co_await Seconds(1)) {
    Refresh();
    auto packaging = CoffeeBeanPackagingContext.Get();
    // The panel still holds the status of its last refresh, while the logic gives the present one.
    // Refreshing stores Done in the panel, so this happens once for each sale.
    bool wasOnSale = packaging->BeanPackagingStatus.Get() == BeanPackagingStatus::OnSale;
    if (wasOnSale && GameLogic::BeanCard().GetBeanPackagingStatus() == BeanPackagingStatus::Done) packaging->Refresh();
  }
}

void RoastHomeWindowContext::Refresh() {
  // The tickets are recounted before the roasting panel asks whether a new batch is possible.
  Saved::Resources()->CalculateRoasteryTicketCount();
  BeforeCafeIndex.Set(CafeNameOf(SceneControl::CurrentCafeIndex()));
  RoastingContext.Get()->Refresh();
}

// ---- the two panels

void RoastHomeWindowContext::SetRoasteryStatusAsRoasting() { SwitchTo(RoastHomeStatus::Roasting, false); }

void RoastHomeWindowContext::SetRoasteryStatusAsPackaging() { SwitchTo(RoastHomeStatus::CoffeeBeanPackaging, false); }

void RoastHomeWindowContext::SetRoasteryStatusAsPackagingInstantly() {
  SwitchTo(RoastHomeStatus::CoffeeBeanPackaging, true);
}

void RoastHomeWindowContext::SwitchTo(RoastHomeStatus status, bool isInstantly) {
  // None means that a switch is still under way. Instant switches are dropped then as well, so the
  // delayed ShowPanel cannot overwrite a later choice.
  if (RoasteryStatus.Get() == status || RoasteryStatus.Get() == RoastHomeStatus::None) return;
  bool isPacking = status == RoastHomeStatus::CoffeeBeanPackaging;
  // The leading colons reach the scene's own enum, which the property of the same name hides here.
  auto sceneStatus = isPacking ? ::RoasteryStatus::CoffeeBeanPackaging : ::RoasteryStatus::Roasting;
  if (isInstantly) {
    ShowPanel(status);
    RoasteryManager::Instance()->SetRoasteryStatusInstantly(sceneStatus);
  } else {
    // None hides both panels and removes the counters until the delay is over.
    ShowPanel(RoastHomeStatus::None);
    After(Seconds(StatusTransitionDuration), [this, status] { ShowPanel(status); });
    RoasteryManager::Instance()->SetRoasteryStatus(sceneStatus);
  }
  // Done at once, even in a gradual switch, so the panel has its present state before it appears.
  if (isPacking) CoffeeBeanPackagingContext.Get()->Refresh();
  UINavigation::PopUntil(WindowName::RoastHome);
}

void RoastHomeWindowContext::ShowPanel(RoastHomeStatus status) {
  RoasteryStatus.Set(status);
  // The counters depend on the status, so they are rebuilt after it is set.
  RecreateResourceItemCells();
}

void RoastHomeWindowContext::RecreateResourceItemCells() {
  DisposeAll(ResourceItemCells);
  // Roasting gets the tickets, packaging gets pack points and cash, and None gets no counter.
  if (RoasteryStatus.Get() == RoastHomeStatus::Roasting)
    AddCounters(ResourceItemCells, WindowName::RoastHome, {ItemType::RoasteryTicket});
  if (RoasteryStatus.Get() == RoastHomeStatus::CoffeeBeanPackaging)
    AddCounters(ResourceItemCells, WindowName::RoastHome, {ItemType::BeanPackPoint, ItemType::Cash});
}

// ---- leaving

void RoastHomeWindowContext::OpenCoffeeBeanProbability() { UINavigation::Push(WindowName::BeanProbability); }

void RoastHomeWindowContext::OpenBeanCardList() { BeanCardWindowContext::OpenOverRoastery(); }

void RoastHomeWindowContext::OpenWorld() { UINavigation::Push(WindowName::World); }

Answer<bool> RoastHomeWindowContext::MoveToCafe(int cafeIndex) {
  // A second tap is answered with false while the scene moves or the former move has no answer
  // yet.
  if (SceneControl::IsSceneMoving() || IsPending(_move)) return Given(false);
  // The answer is kept so that the next call can tell whether it is still pending.
  return *(_move = SceneControl::ChangeToCafeScene(cafeIndex));
}

void RoastHomeWindowContext::MoveToLastCafe() { MoveToCafe(SceneControl::CurrentCafeIndex()); }

void RoastHomeWindowContext::OnBackRequested() { ContextOf<HomeWindowContext>()->OnBackRequested(); }
