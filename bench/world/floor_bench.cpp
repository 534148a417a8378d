/*
 * Measures what a frame of a busy cafe costs when nothing is painted, and how that cost grows with
 * the number of walking mice. BusyFloor starts the program, sets up the scene and lets it run for
 * a while, then SecondsOfFrame() gives the mean of 1,000 frames.
 */
#include "bench/yardstick.h"
#include "game/cafe/looks/worker_skin_setter.h"

namespace {

// A cafe in full swing: towers cook, cats wait at the bar, mice run to and fro.
class BusyFloor {
 public:
  explicit BusyFloor(int mice) {
    Program::Start(CONTENT_FOLDER, std::filesystem::temp_directory_path() / "mugwell-bench");
    auto& plate = SceneObject::Create("Plate");
    plate.Add<Ground>();
    plate.Add<Solid>().Size = {90, 0.2f, 60};
    Ground::Build();
    for (int i = 0; i < 12; i++) {
      auto& tower = Assets::Get<Template>("20000_CoffeeMachine").Spawn();
      tower.Add<TimelinePlayer>().Play(Assets::Get<Timeline>("20000_Work"), TimelineEnd::Loop);
    }
    for (int i = 0; i < 6; i++) {
      auto cat = Assets::Get<Template>("Cat_Visitor").Spawn().Get<Skeleton>();
      int track = 0;
      for (auto animation : {"Front_Idle", "Front_Rain", "Front_Carry", "Front_EyeIdle"})
        cat->Play(track++, animation, true);
    }
    for (int i = 0; i < mice; i++) {
      auto& mouse = Assets::Get<Template>("Worker").Spawn(SomePlace(), quat(1, 0, 0, 0));
      mouse.GetBelow<WorkerSkinSetter>()->SetEnabled(false);  // there is no save to tell its skin
      mouse.GetBelow<Animator>()->Play("Run");
      _mice.push_back(mouse.Get<Walker>());
    }
    // A hundred frames before the timing, so that the costs of the start do not count.
    for (int i = 0; i < 100; i++) Step();
  }
  ~BusyFloor() { Program::Reset(); }

  double SecondsOfFrame(Yardstick& machine) {
    constexpr int frames = 1000;
    return machine.SecondsOf(frames, [this] { Step(); }) / frames;
  }

 private:
  // Stays one unit inside the edge of the 90 by 60 plate.
  static vec3 SomePlace() { return {Random::Real(-44, 44), 0, Random::Real(-29, 29)}; }
  void Step() {
    // A mouse that has arrived gets a new goal before the step, so that the number of walkers
    // stays up.
    for (auto mouse : _mice)
      if (mouse->Remaining() <= mouse->StopDistance) mouse->GoTo(SomePlace());
    Program::Step(FrameSeconds);
  }
  std::vector<Walker*> _mice;
};

void BusyFloorWithoutDrawing(benchmark::State& state) {
  Yardstick machine(Yardstick::Thinking);
  double few = 0, many = 0;
  for (auto _ : state) {
    // The temporary floor is destroyed at the end of this statement, which resets the program
    // before the next floor starts it again.
    few += BusyFloor(30).SecondsOfFrame(machine);
    many += BusyFloor(300).SecondsOfFrame(machine);
  }
  double frame = machine.OnUsualDay(few) / static_cast<double>(state.iterations());
  Figure::AtMost(state, "frames of 16.7 ms", frame / FrameSeconds, 0.02);
  // The bound leaves a little room above ten, so a cost that grows with the square of the mice
  // would miss it.
  Figure::AtMost(state, "with ten times as many mice", many / few, 12);
}
BENCHMARK(BusyFloorWithoutDrawing)->Iterations(3);

}  // namespace
