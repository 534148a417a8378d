#include <benchmark/benchmark.h>

namespace {

template <class F>
double SecondsOf(int times, F&& work) {
  auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < times; i++) work(i);
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

struct GaugeContext : Context {
  Property<float> Share;
};
FIELDS(GaugeContext, Share)

void BoundProperty(benchmark::State& state) {
  auto folder = std::filesystem::temp_directory_path() / "mugwell-bench-binding";
  std::filesystem::create_directories(folder / "windows");
  std::ofstream(folder / "windows/Gauge.xml")
      << R"(<template context="GaugeContext"><image fill="{Share}"/></template>)";
  Program::Start(folder, folder);
  auto gauge = Make<GaugeContext>();
  auto& window = Assets::Get<Template>("Gauge").Spawn();
  window.Get<ContextHolder>()->Set(gauge);
  Property<float> plain;
  Listener listener;
  float shown = 0;
  listener.Listen(plain.OnChanged, [&](float share) { benchmark::DoNotOptimize(shown = share); });
  double write = 0, bound = 0;
  for (auto _ : state) {
    write += SecondsOf(1'000'000, [&](int i) { plain.Set(static_cast<float>(i + 1)); });
    bound += SecondsOf(1'000'000, [&](int i) { gauge->Share.Set(static_cast<float>(i + 1)); });
  }
  if (window.GetBelow<Image>()->Fill != 1'000'000) state.SkipWithError("the bound field did not follow");
  state.counters["plain writes with one callback (at most 10)"] = bound / write;
  Program::Reset();
  std::filesystem::remove_all(folder);
}
BENCHMARK(BoundProperty)->Iterations(5);

void BuildByHand(const SceneObject& model, SceneObject& parent) {
  auto& copy = SceneObject::Create(model.Name, &parent);
  copy.LocalPosition = model.LocalPosition;
  for (size_t i = 0; i < model.Components().size(); i++) copy.Add<Solid>();
  for (auto& child : model.Children()) BuildByHand(*child, copy);
}

void SpawnedMouse(benchmark::State& state) {
  Program::Start(CONTENT_FOLDER, std::filesystem::temp_directory_path() / "mugwell-bench");
  auto mouse = Assets::Get<Template>("mouse");
  double byHand = 0, spawned = 0;
  for (auto _ : state) {
    auto& floor = SceneObject::Create("Floor");
    auto& model = mouse.Spawn(&floor);
    byHand += SecondsOf(1000, [&](int) { BuildByHand(model, floor); });
    spawned += SecondsOf(1000, [&](int) { mouse.Spawn(&floor); });
    floor.Destroy();
    Program::Step(0.01);
  }
  state.counters["microseconds"] = spawned / static_cast<double>(state.iterations()) * 1000;
  state.counters["times the same built by hand (at most 2)"] = spawned / byHand;
  Program::Reset();
}
BENCHMARK(SpawnedMouse)->Iterations(5);

}  // namespace
