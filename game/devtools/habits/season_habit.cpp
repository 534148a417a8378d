/*
 * Plays the season's dice game one press at a time. The visit starts from home if a current season
 * has a claim or a ticket, and PlayAtTable then reads the table's context afresh on each call to
 * choose the next press. The mission, pass and ingredient windows that it leads to have their own
 * handlers. No progress is stored here, so the order of the checks alone decides what comes first.
 */
#include "game/devtools/habits/claims.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/save/models/seasonal_event_model.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/seasons/dice_game_event_window_context.h"
#include "game/ui/windows/seasons/dice_game_grant_ingredient_window_context.h"
#include "game/ui/windows/seasons/dice_game_pass_window_context.h"
#include "game/ui/windows/seasons/seasonal_event_mission_window_context.h"

namespace {

// Goes to the season's table when there is something to do, claims the throws that it has earned, and uses them all.
class SeasonHabit : public Habit {
 public:
  SeasonHabit() {
    Handle(WindowName::DiceGameEvent, PlayAtTable);
    Handle(WindowName::DiceGameResult, {"DiceGameResult/Confirm"});
    Handle(WindowName::DiceGameGrantIngredient, ChooseIngredient);
    Handle(WindowName::DiceGamePass, TakePresents);
    Handle(WindowName::SeasonalEventMission,
           [] { return Claims::PressMission(ContextOf<SeasonalEventMissionWindowContext>()->Missions); });
  }

  bool PlayAtHome() override {
    auto& seasons = GameLogic::SeasonalEvent();
    auto isWorthAVisit = [&](int season) {
      // A season may have no record, in which case only its claims count.
      auto record = seasons.GetSeasonalEventModel(season);
      return seasons.HasAnythingToClaim(season) || (record && record->SeasonalTicket > 0);
    };
    return std::ranges::any_of(seasons.GetValidCurrentSeasonIndexes(), isWorthAVisit) &&
           Finger::Press("Home/SeasonButtons/Button");
  }

 private:
  static bool PlayAtTable() {
    auto table = ContextOf<DiceGameEventWindowContext>();
    // A running throw counts as handled, so nothing is pressed until it ends.
    if (table->IsPlayingGame.Get()) return true;
    if (!table->IsShownTutorial.Get()) return Finger::Press("DiceGameEvent/Tutorial/Confirm");
    // Missions go before the throws, because claiming them can add tickets to use in the same
    // visit.
    if (table->HasMissionNotification.Get()) return Finger::Press("DiceGameEvent/Missions");
    // From a ratio of 1 on, the choice comes before the next throw, even if tickets are left.
    if (table->DiceThrowRatio.Get() >= 1) return Finger::Press("DiceGameEvent/Choose");
    if (table->SeasonalTicketCount.Get() > 0) return Finger::Press("DiceGameEvent/Roll");
    // The pass waits until the tickets are used up. With no reward there either, the result is
    // false and the table is done.
    return table->HasRewardNotification.Get() && Finger::Press("DiceGameEvent/Pass");
  }

  static bool ChooseIngredient() {
    // Confirm is pressed only once it is active, and until then each call presses More.
    bool hasChosen = ContextOf<DiceGameGrantIngredientWindowContext>()->IsConfirmActive.Get();
    return Finger::Press(hasChosen ? "DiceGameGrantIngredient/Confirm" : "DiceGameGrantIngredient/More");
  }

  static bool TakePresents() {
    auto pass = ContextOf<DiceGamePassWindowContext>();
    return Claims::PressReward(pass->PairedRewardItemContexts) || Claims::PressMission(pass->LimitedRewardCells);
  }
};
HABIT(SeasonHabit)

}  // namespace
