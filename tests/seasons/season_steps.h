#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/cafe/seasons/dice_game_manager.h"
#include "game/data/items/item.h"
#include "game/data/tables/chart_date.h"
#include "game/foundation/server_clock.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/save/models/seasonal_event_data_model.h"
#include "game/ui/ui_navigation.h"
#include "services/server_content.h"
#include "tests/fame_for.h"
#include "tests/test_game.h"

namespace SeasonSteps {

inline const int OpeningFame = FameFor(ContentType::SeasonalEvent);
constexpr int Snow = 1, Blossom = 2;

inline SeasonalEventLogic& Seasons() { return GameLogic::SeasonalEvent(); }
inline DiceGameEventModel& Record(int season) { return *Seasons().GetSeasonalEventModel(season); }
inline void GiveTickets(int season, int count) { Item::AddItem(Item(ItemType::SeasonalTicket, count, season)); }

// The time until the season's next turn on the server's chart; negative while the season runs.
inline TimeSpan UntilStartOf(int season) {
  auto chart = ServerContent::Chart("SeasonalEvent", Clock::UtcNow());
  auto isIt = [=](auto& days) { return days["SeasonIndex"] == season; };
  auto start = std::ranges::find_if(chart.at("rows"), isIt)->at("StartDate").get<std::string>();
  return DataTable::ParseChartDate(start) - ServerClock::DateTimePstNow();
}

// Sets the clock to the first hour of a season, so that a game can begin there.
inline void WaitFor(int season, TestGame& game) {
  game.Boot();
  Clock::Set(Clock::UtcNow() + UntilStartOf(season) + std::chrono::hours(1), {});
}

inline bool IsAtTable() {
  return UINavigation::IsCurrent(WindowName::DiceGameEvent) && !SceneControl::IsSceneMoving() &&
         DiceGameManager::Instance()->IsReady();
}

}  // namespace SeasonSteps
