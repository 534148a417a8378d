#include <benchmark/benchmark.h>

#include "engine/view/memory_target.h"
#include "engine/view/stage.h"

// Each figure stands beside its bound.
namespace {

constexpr double frame = 1 / 60.0;

// Of work alone, however busy the machine is.
double SecondsOf(int times, const Action& work) {
  auto start = std::clock();
  for (int i = 0; i < times; i++) work();
  return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / times;
}

// A cafe in the rain at its busiest: 12 towers, 6 cats and mice that are always on their way.
class Floor {
 public:
  explicit Floor(int mice) {
    Program::Start(CONTENT_FOLDER, std::filesystem::temp_directory_path() / "mugwell-bench");
    Scenes::Load("Cafe0");
    Program::Step(frame);
    auto& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.FieldOfView = 35;
    camera.Object().LocalPosition = {0.6f, 40, -119};
    camera.Object().LocalRotation = FromDegrees({15, 0, 0});
    Scenes::FindObject("Workers")->Destroy();
    const char* towers[] = {"tower_menu", "tower_ingredient", "tower_rest"};
    for (int i = 0; i < 6; i++) Spawn(towers[i % 3], {-20 + 8 * i, 0, -24});
    for (int i = 0; i < 4; i++) Spawn("cat", {-18 + 12 * i, 0, 22});
    for (int i = 0; i < mice; i++) _mice.push_back(&Spawn("mouse", {}));
  }
  ~Floor() { Program::Reset(); }

  void Walk() {
    _time += frame;
    for (size_t i = 0; i < _mice.size(); i++) {
      float turn = static_cast<float>(_time + 2.4 * static_cast<double>(i));
      _mice[i]->LocalPosition = {std::cos(turn) * 20, 0, std::sin(turn) * 12 - 8 + static_cast<float>(i % 7)};
      _mice[i]->LocalRotation = FromDegrees({0, -glm::degrees(turn), 0});
    }
  }

 private:
  static SceneObject& Spawn(const char* name, vec3 place) {
    return Assets::Get<Template>(name).Spawn(place, quat(1, 0, 0, 0));
  }
  std::vector<SceneObject*> _mice;
  double _time = 0;
};

void FloorWithoutACard(benchmark::State& state) {
  Floor floor(30);
  Stage stage;
  MemoryTarget target;
  double seconds = 0;
  for (auto _ : state)
    seconds += SecondsOf(60, [&] {
      floor.Walk();
      target.Begin(540, 960);
      stage.Paint(target);
    });
  state.counters["frames of 16.7 ms (at most 1)"] = seconds / static_cast<double>(state.iterations()) / frame;
}
BENCHMARK(FloorWithoutACard)->Iterations(3);

void LongText(benchmark::State& state) {
  Program::Start(CONTENT_FOLDER, std::filesystem::temp_directory_path() / "mugwell-bench");
  auto& label = SceneObject::Create("Canvas").Add<Canvas>().Object().Add<Label>();
  Stage stage;
  MemoryTarget target;
  auto paint = [&] {
    target.Begin(540, 960);
    stage.Paint(target);
  };
  double first = 0, later = 0;
  for (auto _ : state) {
    label.Text += "A warm lamp hangs in the rain, and whoever comes in smells coffee. ";
    for (int i = 0; i < 6; i++) label.Text += label.Text.substr(0, 2000);
    first += SecondsOf(1, paint);
    later += SecondsOf(20, paint);
  }
  state.counters["of the first picture's time (at most 0.3)"] = later / first;
  Program::Reset();
}
BENCHMARK(LongText)->Iterations(3);

}  // namespace
