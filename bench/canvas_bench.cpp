#include <benchmark/benchmark.h>

namespace {

// Two thousand elements that stand still, as in a few full windows.
void CanvasAtRest(benchmark::State& state) {
  Program::Start("", std::filesystem::temp_directory_path() / "mugwell-bench");
  auto& canvas = SceneObject::Create("Window").Add<Canvas>().Object();
  for (int i = 0; i < 100; i++) {
    auto& row = SceneObject::Create("Row", &canvas);
    row.Add<Stack>().Way = StackWay::Row;
    for (int j = 0; j < 19; j++) SceneObject::Create("Cell", &row).Add<Panel>().Size = {50, 50};
  }
  Program::Step(0.01);
  auto start = std::chrono::steady_clock::now();
  for (auto _ : state) Program::Step(0.01);
  std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;
  state.counters["share of a frame (at most 0.01)"] = spent.count() / static_cast<double>(state.iterations()) * 60;
  Program::Reset();
}
BENCHMARK(CanvasAtRest)->Iterations(1000);

}  // namespace
