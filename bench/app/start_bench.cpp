#include "bench/closed_game.h"
#include "bench/full_third_cafe.h"
#include "bench/yardstick.h"
#include "game/ui/ui_navigation.h"

namespace {

bool IsAtTitle() { return UINavigation::IsCurrent(WindowName::Title); }

// The logo comes, rests and goes. The other fade begins as the title comes.
bool IsFading() { return PlayScript::Find("Splash/Logo"); }

// As a player waits: a frame lasts its sixtieth of a second, or as long as its work. Of a fade, only what comes late
// counts.
Json MeasureStart(const std::string& closedGame) {
  constexpr int patience = 60 * 60;
  ClosedGame::Start(closedGame);
  WindowWithoutCard window;
  double before = WorkedSeconds();  // since the process began
  Yardstick machine(Yardstick::Starting);
  double waited = machine.OnUsualDay(before);
  for (int frame = 0; !IsAtTitle(); frame++) {
    if (frame > patience) throw std::runtime_error("the title does not come");
    double work = machine.OnUsualDay(machine.SecondsOf(1, [] { Program::Step(FrameSeconds); }));
    waited += std::max(work, FrameSeconds) - (IsFading() ? FrameSeconds : 0);
  }
  Program::End();
  return waited;
}
const NewProcess Start("Start", MeasureStart);

void StartToTheTitle(benchmark::State& state) {
  FullThirdCafe cafe;
  auto closed = ClosedGame::Close(cafe, std::chrono::hours(8));
  for (auto _ : state) Figure::AtMost(state, "seconds, without the fades", Start.Run(closed), 1.5);
}
BENCHMARK(StartToTheTitle)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
