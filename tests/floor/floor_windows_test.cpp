/*
 * Checks the windows and bubbles that lie over the cafe floor, with each test booting a game of
 * its own, either a fresh one or a late one with many towers. The helpers at the top bring a
 * window onto the screen and are handed to a table that pairs window names with ways to open them.
 * The tests then change the state of a window's context or feed touches, let game time pass, and
 * compare the context, the objects on screen or the tower models. Time has to run between a push
 * or a touch and its check, because the windows settle over frames.
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/make_order_window_context.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/simulated_player.h"
#include "tests/ui/window_ways.h"

namespace {

// The status is set on the context before the push, so the window already has it when it opens.
// The pop first takes away the window that is on top at that moment.
void ChooseSeat(TestGame&) {
  UINavigation::Pop();
  ContextOf<UnderConstructionWindowContext>()->SetStatus(ConstructStatus::Construct);
  UINavigation::Push(WindowName::UnderConstruction);
}

// Focusing a tower of the ingredient type is the preferred way in. The bare push is a fallback for
// a floor without such a tower, so the window can still be visited.
void FocusIngredientTower(TestGame&) {
  auto towers = Tower::GetAll<Tower>();
  auto hasPanel = [](Tower* tower) { return tower->TowerData->Type == DataTable::TowerType::Ingredient; };
  if (auto tower = std::ranges::find_if(towers, hasPanel); tower != towers.end())
    (*tower)->Focus(true);
  else
    UINavigation::Push(WindowName::FocusMode);
}

// With the machine built, the order window is reached as a player does it, through focus and then
// the button. Without it, the window is pushed directly and no tower is in focus.
void OrderCoffee(TestGame&) {
  if (auto tower = Tower::GetAnyTower(TowerId::ShotMachine)) {
    tower->Focus(true);
    ContextOf<FocusModeWindowContext>()->PressMakeOrderButton();
  } else {
    UINavigation::Push(WindowName::MakeOrder);
  }
}

void InviteWorker(TestGame&) {
  ContextOf<WorkerInviteWindowContext>()->SetWorkerDescription(TowerId::Water);
  UINavigation::Push(WindowName::WorkerInvite);
}

const WindowWays AllWays({
    .Feature = "floor",
    .Windows =
        {
            {WindowName::InGame, Ways::Stay},
            {WindowName::InGameOverlay},
            {WindowName::FocusMode, FocusIngredientTower},
            {WindowName::MakeOrder, OrderCoffee},
            {WindowName::Construct, Ways::InPhone(WindowName::Construct)},
            {WindowName::UnderConstruction, ChooseSeat},
            {WindowName::Worker, Ways::InPhone(WindowName::Worker)},
            {WindowName::WorkerInvite, InviteWorker},
        },
});

const UnboundMembers Unbound({
    {"TowerContext", "SeatIndex", "guides find the element of a seat by it"},
    {"MakeOrderWindowContext", "IsFocusTower", "never set: the window below has the flag that counts"},
    {"ConstructWindowContext", "IsConstructTutorial", "never set: beginners get a pointer"},
});

// The bubble is added while hiding is already on, so it must start hidden. Opening and closing the
// phone changes the current window, which must not reveal it; only the explicit call with false
// does.
TEST(FloorWindowsTest, HiddenBubblesStayHiddenWhileWindowsComeAndGo) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome(1);
  auto floor = ContextOf<InGameWindowContext>();
  floor->HideInteractableBubbleContext(true);
  floor->AddInteractableBubbleContext(*Tower::GetAnyTower(TowerId::Drip), {}, false);
  auto bubble = floor->InteractableBubbles.All().back();
  UINavigation::OpenPhone();
  UINavigation::ClosePhone();
  EXPECT_TRUE(bubble->IsHide.Get());
  floor->HideInteractableBubbleContext(false);
  EXPECT_FALSE(bubble->IsHide.Get());
}

TEST(FloorWindowsTest, BubblesStandStillWhileOthersComeAndGo) {
  LateGame game;
  game.Begin();
  auto floor = ContextOf<InGameWindowContext>();
  auto places = [] {
    std::vector<vec3> places;
    for (auto& bubble : OnScreen("InGame/Bubbles").Children()) places.push_back(bubble->Position());
    return places;
  };
  auto towers = Tower::GetAll<Tower>();
  for (auto tower : towers) {
    // The places are taken before the add, one short frame after it and one more frame later.
    // Equal second and third lists show that nothing slides into position.
    auto before = places();
    floor->AddInteractableBubbleContext(*tower, {}, false);
    Program::Step(0.01);
    auto after = places();
    ASSERT_EQ(after.size(), before.size() + 1);
    Program::Step(0.01);
    EXPECT_EQ(after, places()) << "the new one is also in its final place";
    // The new bubble is expected last in the list. Without it, the older ones must match their
    // places from before exactly.
    after.pop_back();
    EXPECT_EQ(after, before);
  }
}

// The cells are read after a restart and without pushing the window, so they must be filled by the
// start of the game itself.
TEST(FloorWindowsTest, TheCrewsAreListedBeforeTheirAppOpens) {
  LateGame game;
  game.Begin();
  game.Restart();
  auto towers = std::ssize(Tower::GetAll<IngredientTower>());
  ASSERT_GT(towers, 0);
  auto& crews = ContextOf<WorkerWindowContext>()->WorkerCells;
  ASSERT_EQ(crews.Count(), towers);
  EXPECT_NE(crews[0]->Title.Get(), "");
}

TEST(FloorWindowsTest, TheStaffListOpensAtACrewThatCanGrow) {
  LateGame game;
  game.Begin({.Fame = 5000, .Towers = 40, .MicePerTower = 5});
  auto crews = Tower::GetAll<IngredientTower>();
  ASSERT_GT(crews.size(), 7u) << "more than a page";
  Saved::CurrentCafe()->AddMouseCoin(BigNumber(1, 5), false);
  auto& cells = ContextOf<WorkerWindowContext>()->WorkerCells;
  // The tower with the highest seat number is cut down to one mouse, so at least this crew is far
  // smaller than the others when the window opens.
  std::ranges::max(crews, {}, [](auto tower) { return tower->Model()->Seat; })->Model()->SetWorkerCount(1);
  UINavigation::Push(WindowName::Worker);
  game.RunSeconds(1);
  std::set<std::string> teams;
  for (auto& cell : cells)
    EXPECT_TRUE(teams.insert(cell->Title.Get()).second) << cell->Title.Get() << " is listed twice";
  auto list = &OnScreen("Worker/Scroll View/Viewport/Layout");
  // Cell i and child i of the layout are taken as the same row, so both must keep one order. Crews
  // that cannot hire are skipped.
  for (int i = 0; i < cells.Count(); i++)
    if (cells[i]->IsHirable()) EXPECT_EQ(Fingers::WhyNot(list->Child(i)->GetBelow<Button>()->Object()), "") << i;
}

TEST(FloorWindowsTest, AHeldButtonHiresTheWholeCrewOrOneMouseThatSaysHello) {
  struct Case {
    double Held;
    bool SkipsHello;
    bool Scrolls;
    int Hired;
  };
  // A short press of 0.1 s hires one mouse and a hold of 5 s hires three, but only when the
  // greeting is skipped. With the greeting, the same 5 s hire just one. The last case moves the
  // finger and must hire nobody.
  for (auto [held, skipsHello, scrolls, hired] :
       {Case{0.1, true, false, 1}, {5, true, false, 3}, {5, false, false, 1}, {0.1, true, true, 0}}) {
    SCOPED_TRACE(fmt::format("{} s, {}, {}", held, skipsHello, scrolls));
    LateGame game;
    game.Begin({.Towers = 40});
    Saved::CurrentCafe()->AddMouseCoin(BigNumber(1, 5), false);
    ContextOf<WorkerWindowContext>()->IsWorkerInviteSkip.Set(skipsHello);
    UINavigation::OpenPhone();
    UINavigation::Push(WindowName::Worker);
    game.RunSeconds(1);
    // The count comes from the first ingredient tower, so the hire button found on screen has to
    // belong to that crew.
    auto crew = Tower::GetAll<IngredientTower>().front()->Model();
    int before = crew->WorkerCount;
    vec2 point = *Fingers::MiddleOf(OnScreen("Worker/Hire/Button"));
    Input::Feed({.Phase = TouchPhase::Began, .Position = point});
    game.RunSeconds(held);
    // The finger moves by a tenth of the screen height while still down, then rests for another
    // second. That is long enough to hire if the press were still counted as a hold.
    if (scrolls) {
      point.y -= Screen::Size().y / 10;
      Input::Feed({.Phase = TouchPhase::Moved, .Position = point});
      game.RunSeconds(1);
    }
    Input::Feed({.Phase = TouchPhase::Ended, .Position = point});
    game.RunSeconds(1);
    EXPECT_EQ(crew->WorkerCount - before, hired);
  }
}

}  // namespace
