/*
 * Checks that waiting routines, components without any work and raised events cost little. Each is
 * compared with a baseline timed in the same iteration, so the bounds are ratios that depend
 * little on the speed of the machine.
 */
#include "bench/measure.h"

namespace {

struct EmptyProgram {
  EmptyProgram() { Program::Start("", std::filesystem::temp_directory_path() / "mugwell-bench"); }
  ~EmptyProgram() { Program::Reset(); }
};

// Outlasts the benchmark by far: 2000 steps of 0.01 pass only 20 seconds, so no routine comes due
// while it is timed.
Task<> Later() { co_await Seconds(1e6); }

void FrameWithWaitingRoutines(benchmark::State& state) {
  EmptyProgram program;
  // Declared after the program, and so destroyed before it.
  Listener owner;
  double alone = 0, waiting = 0;
  for (auto _ : state) {
    alone += SecondsOf(2000, [] { Program::Step(0.01); });
    for (int i = 0; i < 100'000; i++) owner.StartRoutine(Later());
    waiting += SecondsOf(2000, [] { Program::Step(0.01); });
    // The next iteration times its frames alone first, so no routine may be left over.
    owner.EndAll();
  }
  Figure::AtMost(state, "times a frame without", waiting / alone, 2);
}
BENCHMARK(FrameWithWaitingRoutines)->Iterations(3);

struct Quiet : Component {};

void FrameWithQuietComponents(benchmark::State& state) {
  EmptyProgram program;
  double alone = 0, quiet = 0;
  for (auto _ : state) {
    alone += SecondsOf(2000, [] { Program::Step(0.01); });
    auto& parent = SceneObject::Create("Parent");
    for (int i = 0; i < 10'000; i++) parent.Add<Quiet>();
    // Keeps the first frame of the new components out of the timing, as the step after Destroy
    // does for their removal.
    Program::Step(0.01);
    quiet += SecondsOf(2000, [] { Program::Step(0.01); });
    parent.Destroy();
    Program::Step(0.01);
  }
  Figure::AtMost(state, "times a frame without", quiet / alone, 2);
}
BENCHMARK(FrameWithQuietComponents)->Iterations(3);

struct Called {
  virtual ~Called() = default;
  virtual void Call(int value) = 0;
};
struct Adding : Called {
  int Sum = 0;
  void Call(int value) override { benchmark::DoNotOptimize(Sum += value); }
};

void RaisedEvent(benchmark::State& state) {
  std::unique_ptr<Called> called = std::make_unique<Adding>();
  // Hides from the compiler which type is behind the pointer. Otherwise it could replace the
  // virtual call with a plain addition.
  benchmark::DoNotOptimize(called);
  Listener listener;
  Event<int> event;
  int sum = 0;
  listener.Listen(event, [&](int value) { benchmark::DoNotOptimize(sum += value); });
  double call = 0, raise = 0;
  for (auto _ : state) {
    call += SecondsOf(10'000'000, [&] { called->Call(1); });
    raise += SecondsOf(10'000'000, [&] { event.Raise(1); });
  }
  Figure::AtMost(state, "virtual calls", raise / call, 5);
}
BENCHMARK(RaisedEvent)->Iterations(3);

}  // namespace
