#include "bench/measure.h"
#include "game/save/save_load_facade.h"
#include "tests/simulated_player.h"

namespace {

using std::chrono::hours;

// Answers the memory at its end. To be quick, only its beginning and its end are drawn: pictures take memory too.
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

// A long first evening, then three visits a day. All of it is one process, so what a visit leaves behind adds up.
Json PlayWeek(const std::string&) {
  constexpr int days = 7;
  constexpr double firstEvening = 150;  // minutes
  constexpr double visit = 70. / 3;
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game);
  Json bytes{{"Evening", Visit(game, player, firstEvening)}};
  for (int day = 2; day <= days; day++)
    for (auto away : {hours(13), hours(5), hours(5)}) {
      SaveLoadFacade::Backup(false, false).Wait();
      game.Boot(away);
      bytes["Week"] = Visit(game, player, visit);
    }
  bytes["Most"] = MostResidentBytes();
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
