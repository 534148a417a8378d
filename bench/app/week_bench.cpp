#include "bench/closed_game.h"
#include "bench/measure.h"
#include "game/save/save_load_facade.h"
#include "tests/simulated_player.h"
#include "tests/month/schedule.h"

namespace {

using namespace WeekSchedule;

// Returns the memory in use at the end. To save time, only the beginning and the end are drawn, since pictures take
// memory, too.
double Visit(TestGame& game, SimulatedPlayer& player, double minutes) {
  {
    WindowWithoutCard window;
    player.PlayToHome();
  }
  player.PlayToHome(minutes);
  WindowWithoutCard window;
  game.RunSeconds(1);
  return ResidentBytes();
}

Json PlayNextVisit(const std::string& closedGame) {
  TestGame game;
  ClosedGame::Start(closedGame);
  SimulatedPlayer player(game);
  return Visit(game, player, VisitMinutes);
}
const NewProcess NextVisit("NextVisit", PlayNextVisit);

// A long first evening, then three visits a day. These visits share one process, so that whatever they leave in memory
// adds up. The first evening and the visit after the week each have their own process, as they would for a player.
Json PlayWeek(const std::string&) {
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game);
  Json bytes{{"Evening", Visit(game, player, FirstEveningMinutes)}};
  for (int day = 2; day <= Days; day++)
    for (auto away : AwayBeforeVisits) {
      SaveLoadFacade::Backup(false, false).Wait();
      game.Boot(away);
      Visit(game, player, VisitMinutes);
    }
  bytes["Most"] = MostResidentBytes();
  bytes["Week"] = NextVisit.Run(ClosedGame::Close(game, Night));
  return bytes;
}
const NewProcess Week("Week", PlayWeek);

void MemoryOfAWeek(benchmark::State& state) {
  for (auto _ : state) {
    auto bytes = Week.Run().get<std::map<std::string, double>>();
    Figure::AtMost(state, "most megabytes", bytes.at("Most") / Megabyte, 200);
    Figure::AtMost(state, "after the week by after its first evening", bytes.at("Week") / bytes.at("Evening"), 1.2);
  }
}
BENCHMARK(MemoryOfAWeek)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
