/*
 * Times three things the scene engine does often: writing a property that a window shows, filling
 * a long list, and spawning a template. Each benchmark starts the program and resets it at the
 * end, either through OwnWindow, which also writes a content folder with a single window in it, or
 * by its own calls. The seconds are gathered over all iterations, and a figure is held against its
 * bound after the loop.
 */
#include "bench/yardstick.h"
#include "engine/view/memory_target.h"
#include "engine/view/stage.h"

namespace {

// A window in a content folder of its own, with the look of the game.
struct OwnWindow {
  explicit OwnWindow(const std::string& text) {
    std::filesystem::create_directories(Folder / "windows");
    // Without the recursive option, copy() takes the files directly inside a folder but not those
    // in its subfolders. It throws if a target file exists, so the destructor has to clear the
    // folder before another window is made.
    for (auto look : {"sprites", "windows/style.xml"})
      std::filesystem::copy(std::filesystem::path(CONTENT_FOLDER) / look, Folder / look);
    std::ofstream(Folder / "windows/Own.xml") << text;
    Program::Start(Folder, Folder);
  }
  ~OwnWindow() {
    Program::Reset();
    std::filesystem::remove_all(Folder);
  }
  SceneObject& Show(std::shared_ptr<Context> context) {
    auto& window = Assets::Get<Template>("Own").Spawn();
    window.Get<ContextHolder>()->Set(std::move(context));
    return window;
  }
  // Initialized before the body of the constructor runs, so the body can use it. The process id
  // keeps two runs at the same time out of each other's folder.
  std::filesystem::path Folder = std::filesystem::temp_directory_path() / fmt::format("mugwell-bench-{}", getpid());
};

struct GaugeContext : Context {
  Property<float> Share;
};
FIELDS(GaugeContext, Share)

void BoundProperty(benchmark::State& state) {
  OwnWindow own(R"(<template context="GaugeContext"><image fill="{Share}"/></template>)");
  auto gauge = Make<GaugeContext>();
  auto& window = own.Show(gauge);
  Property<float> plain;
  Listener listener;
  float shown = 0;
  listener.Listen(plain.OnChanged, [&](float share) { benchmark::DoNotOptimize(shown = share); });
  double write = 0, bound = 0;
  for (auto _ : state) {
    // The counter is raised before the write, so the values go from 1 to 1,000,000 and each
    // differs from the one before. A float holds whole numbers exactly up to 16,777,216.
    write += SecondsOf(1'000'000, [&, share = 0.f]() mutable { plain.Set(++share); });
    bound += SecondsOf(1'000'000, [&, share = 0.f]() mutable { gauge->Share.Set(++share); });
  }
  // No step of the program lies between the last write and this check, so the binding has to pass
  // the value on at once.
  if (window.GetBelow<Image>()->Fill != 1'000'000) Figure::Fail(state, "the bound field did not follow");
  Figure::AtMost(state, "plain writes with one callback", bound / write, 10);
}
BENCHMARK(BoundProperty)->Iterations(5);

struct RowContext : Context {
  Property<std::string> Title{"Espresso"}, Info{"Ready every 4 s"};
  Property<bool> IsNew;
};
FIELDS(RowContext, Title, Info, IsNew)
struct RowsContext : Context {
  Collection<RowContext> Rows;
};
FIELDS(RowsContext, Rows)

void LongList(benchmark::State& state) {
  OwnWindow own(R"(<canvas context="RowsContext"><scroll size="900 1500"><list items="{Rows}" spacing="0 24"
    anchor="0 1 1 1"><template name="Row" size="0 152"><use template="Row"><text name="Title" text="{Title}"/><text
    name="Info" text="{Info}"/><use template="Badge" active="{IsNew}"/></use></template></list></scroll></canvas>)");
  Stage stage;
  MemoryTarget target;
  auto draw = [&] {
    target.Begin(1080, 1920);
    stage.Paint(target);
    target.Take(2);
  };
  Yardstick machine(Yardstick::Thinking);
  double longest = 0;
  for (auto _ : state) {
    auto rows = Make<RowsContext>();
    auto& window = own.Show(rows);
    rows->Rows.Add(Make<RowContext>());  // its fonts are already loaded, as after other windows
    Program::Step(0.01);
    draw();
    for (int i = 0; i < 1000; i++) rows->Rows.Add(Make<RowContext>());
    // The frames are timed one by one and the longest counts, so work put off to a later frame
    // shows as well.
    for (int frame = 0; frame < 4; frame++)
      longest = std::max(longest, machine.SecondsOf(1, [&] {
        Program::Step(0.01);
        draw();
      }));
    // 1,001 rows with a Title and an Info each make 2,002 labels.
    if (window.GetAll<Label>().size() < 2000) Figure::Fail(state, "the rows are missing");
    window.Destroy();
    Program::Step(0.01);
  }
  Figure::AtMost(state, "ms of the longest frame", machine.OnUsualDay(longest) * 1000, 100);
}
BENCHMARK(LongList)->Iterations(3);

// Copies the tree with as many objects and components as the model has, but with a plain Solid for
// each component. The parent must not lie within the model, or the loop would go over children
// that are being added.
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
    byHand += SecondsOf(1000, [&] { BuildByHand(model, floor); });
    spawned += SecondsOf(1000, [&] { mouse.Spawn(&floor); });
    floor.Destroy();
    Program::Step(0.01);
  }
  // The sum is in seconds for 1,000 spawns a round: 0.25 s over 5 rounds is 0.05 s a round, or 50
  // microseconds a spawn.
  state.counters["microseconds"] = spawned / static_cast<double>(state.iterations()) * 1000;
  Figure::AtMost(state, "times the same built by hand", spawned / byHand, 4);
  Program::Reset();
}
BENCHMARK(SpawnedMouse)->Iterations(5);

}  // namespace
