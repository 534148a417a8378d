/*
 * Times the frames of a canvas with 100 rows of 19 cells each, which nothing changes. One step
 * before the timing takes the first frame's work, so that the measured ones find the canvas at
 * rest.
 */
#include "bench/yardstick.h"

namespace {

// Two thousand elements that do not move, as in a few full windows.
void CanvasAtRest(benchmark::State& state) {
  Program::Start("", std::filesystem::temp_directory_path() / "mugwell-bench");
  auto& canvas = SceneObject::Create("Window").Add<Canvas>().Object();
  for (int i = 0; i < 100; i++) {
    auto& row = SceneObject::Create("Row", &canvas);
    row.Add<Stack>().Way = StackWay::Row;
    for (int j = 0; j < 19; j++) SceneObject::Create("Cell", &row).Add<Panel>().Size = {50, 50};
  }
  Program::Step(0.01);
  Yardstick machine(Yardstick::Thinking);
  double seconds = 0;
  for (auto _ : state) seconds += machine.SecondsOf(1, [] { Program::Step(0.01); });
  double frame = machine.OnUsualDay(seconds) / static_cast<double>(state.iterations());
  // A hundredth of a frame is about 0.17 ms.
  Figure::AtMost(state, "share of a frame", frame / FrameSeconds, 0.01);
  Program::Reset();
}
BENCHMARK(CanvasAtRest)->Iterations(1000);

}  // namespace
