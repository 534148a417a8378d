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
    auto& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.FieldOfView = 35;
    camera.Object().LocalPosition = {0, 40, -119};
    camera.Object().LocalRotation = FromDegrees({15, 0, 0});
    for (int i = 0; i < 100; i++) AddBox({-50 + i % 20 * 5, -0.5f, -32 + i / 20 * 10}, {4.8f, 1, 9.8f});  // planks
    for (int i = 0; i < 100; i++) AddBox({i * 37 % 90 - 45, i * 13 % 40, 20 + i % 25}, {0.1f, 3, 0.1f}).Color.A = 0.4f;
    for (int i = 0; i < 8; i++) {
      auto& house = AddBox({i * 17 - 60, 18, 56}, {15, 36, 8}).Object();
      house.IsCopy = true;
      for (int k = 0; k < 12; k++) AddBox({k % 3 * 5 - 5, k / 3 * 7 - 9, -4.1f}, {2.8f, 4, 0.3f}, &house);
    }
    const char* towers[] = {"tower_menu", "tower_ingredient", "tower_rest", "tower_cold_brew"};
    for (int i = 0; i < 12; i++) Spawn(towers[i % 4], {i % 6 * 12 - 30, 0, i / 6 * 16 - 14});
    for (int i = 0; i < 6; i++) Spawn("cat", {i * 9 - 22, 0, 22});
    for (int i = 0; i < mice; i++) _mice.push_back(&Spawn("mouse", {0, 0, 0}));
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
  static Solid& AddBox(vec3 place, vec3 size, SceneObject* parent = {}) {
    auto& solid = SceneObject::Create("Box", parent).Add<Solid>();
    solid.Object().LocalPosition = place;
    solid.Size = size;
    solid.Round = 0;
    return solid;
  }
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
