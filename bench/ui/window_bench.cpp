/*
 * Times the opening of the reward window with 200 items, and holds the longest of 20 openings,
 * converted by the yardstick, against the length of two frames.
 */
#include "bench/yardstick.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "tests/simulated_player.h"

namespace {

// From the call to the end of the second frame, when all its cells are in place.
void OpenAWindowWith200Cells(benchmark::State& state) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome();
  auto window = ContextOf<ReceiveItemWindowContext>();
  const std::vector<Item> items(200, Item(ItemType::Coin, BigNumber(999, 9)));
  Yardstick machine(Yardstick::Thinking);
  double longest = 0;
  for (auto _ : state) {
    longest = std::max(longest, machine.SecondsOf(1, [&] {
      window->SetReceiveItems("", items);
      UINavigation::Push(WindowName::ReceiveItem);
      for (int i = 0; i < 2; i++) Program::Step(FrameSeconds);
    }));
    auto list = PlayScript::Find("ReceiveItem/Rewards");
    // Checked after the timing, so that the search does not count. A fast result with cells still
    // to come would mean nothing.
    if (!list || list->ChildCount() != std::ssize(items)) Figure::Fail(state, "the cells are not there yet");
    // Closed again, with half a second to settle, so that each round opens it anew.
    UINavigation::Pop();
    game.RunSeconds(0.5);
  }
  Figure::AtMost(state, "frames", machine.OnUsualDay(longest) / FrameSeconds, 2);
}
BENCHMARK(OpenAWindowWith200Cells)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace
