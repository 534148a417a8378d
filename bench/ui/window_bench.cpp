#include <benchmark/benchmark.h>

#include "game/ui/windows/system/receive_item_window_context.h"
#include "tests/simulated_player.h"

namespace {

// From the call to the end of the second frame, when all its cells stand in their places.
void OpenAWindowWith200Cells(benchmark::State& state) {
  constexpr double frame = 1.0 / 60;
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome();
  auto window = ContextOf<ReceiveItemWindowContext>();
  const std::vector<Item> items(200, Item(ItemType::Coin, BigNumber(999, 9)));
  for (auto _ : state) {
    auto start = std::chrono::steady_clock::now();
    window->SetReceiveItems("", items);
    UINavigation::Push(WindowName::ReceiveItem);
    for (int i = 0; i < 2; i++) Program::Step(frame);
    std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;
    state.SetIterationTime(spent.count());
    auto list = PlayScript::Find("ReceiveItem/Rewards");
    if (!list || list->ChildCount() != std::ssize(items)) state.SkipWithError("the cells are not there yet");
    auto& longest = state.counters["two frames (at most 1)"];
    longest = std::max<double>(longest, spent.count() / frame / 2);
    UINavigation::Pop();
    game.RunSeconds(0.5);
  }
}
BENCHMARK(OpenAWindowWith200Cells)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
