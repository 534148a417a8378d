/*
 * Tells the window tests how to fill a save for the seasons, how to get to the dice table from any
 * window, and how to open the windows that lie behind it. Prepare runs on the save, GoToTable
 * leads to the common start, and the list of windows begins there.
 */
#include "game/ui/windows/seasons/dice_game_result_window_context.h"
#include "tests/app/bundles.h"
#include "tests/seasons/season_steps.h"
#include "tests/ui/window_ways.h"

namespace {

using namespace SeasonSteps;
using SeasonSteps::Record;  // not the engine's

void GoToTable(TestGame& game) {
  while (SceneControl::IsSceneMoving()) game.RunSeconds(0.2, 0.1);  // a button may have changed the scene
  if (!SceneControl::IsCafeSceneUnloaded()) {
    Seasons().SetCurrentEnteredSeasonIndex(Blossom);
    SceneControl::ChangeToSeasonalEventScene(Blossom);
  }
  // Waits at least one round, so that a scene change can begin before IsAtTable is asked, and at
  // most 100 rounds of 0.2 seconds, which is 20 seconds.
  for (int waits = 0; waits < 100 && (waits == 0 || !IsAtTable()); waits++) {
    game.RunSeconds(0.2, 0.1);
    if (UINavigation::ContainsWindow(WindowName::DiceGameEvent)) UINavigation::PopUntil(WindowName::DiceGameEvent);
  }
  for (auto panel : {"DiceGameEvent/Tutorial/Confirm", "DiceGameEvent/InfoPanel/Confirm"})
    if (auto button = PlayScript::Find(panel)) Canvas::Tap(*button);
}

const WindowWays AllWays({
    .Feature = "seasons",
    .Fame = OpeningFame,
    .Prepare =
        [](TestGame&, SaveSize size) {
          // Comes before the return, so that the little save has the bundle too.
          FetchBundle("SeasonalEvent2");
          if (size == SaveSize::Little) return;
          GiveTickets(Blossom, size == SaveSize::Huge ? 9999 : 3);
          for (int level = 0; level < (size == SaveSize::Huge ? 30 : 7); level++) Seasons().AddPassLevel(Blossom);
          for (int side : {13, 25, 15, 26}) Record(Blossom).AddStoredList(side);
        },
    .GoToStart = GoToTable,
    .Windows =
        {
            {WindowName::DiceGameEvent, Ways::Stay},
            {WindowName::SeasonalEventMission},
            {WindowName::DiceGamePass},
            {WindowName::DiceGameGrantIngredient},
            {WindowName::DiceGameResult,
             [](TestGame&) {
               // The window gets its data before it is pushed: sides 11, 13 and 15 with the
               // presents 21, 25 and 26.
               ContextOf<DiceGameResultWindowContext>()->SetWindowData(Blossom, {11, 21, 13, 25, 15, 26}, 220004, true);
               UINavigation::Push(WindowName::DiceGameResult, {.HidesBefore = true});
             }},
        },
});

}  // namespace
