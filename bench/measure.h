#pragma once

#include <benchmark/benchmark.h>

constexpr double FrameSeconds = 1.0 / 60;
constexpr double Megabyte = 1'000'000;

// Each figure stands beside its bound. One that is missed is marked, and the run ends as a failure.
namespace Figure {
void AtMost(benchmark::State& state, const std::string& name, double value, double bound);
void AtLeast(benchmark::State& state, const std::string& name, double value, double bound);
void Fail(benchmark::State& state, const std::string& why);  // there was nothing right to measure
bool AreAllMet();
}  // namespace Figure

// The time for which the processor has worked for this thread, however busy the machine is.
double WorkedSeconds();
double WorkedSecondsOfProcess();  // of all its threads

template <class Work>
double SecondsOf(int times, Work work) {
  double start = WorkedSeconds();
  for (int i = 0; i < times; i++) work();
  return WorkedSeconds() - start;
}

// What the whole process takes of the machine's memory, libraries and fonts included.
double ResidentBytes();
double MostResidentBytes();

// While it lasts, every frame is drawn into a window of 540 x 960, without a graphics card and without a display.
struct WindowWithoutCard {
  WindowWithoutCard();
  ~WindowWithoutCard() { Screen::CloseWindow(); }
};

// A measurement that nothing may have come before: it runs in a new process, where no cache is warm and no memory used.
class NewProcess {
 public:
  using Measurement = Json (*)(const std::string& argument);
  NewProcess(std::string name, Measurement measurement);  // stands outside functions

  Json Run(const std::string& argument = "") const;
  // For times, which the measurement answers as a list or by names. It is played three times over, and each time counts
  // with its least: what the game does is the same in each run, while the machine's other work holds up now this one,
  // now that.
  Json LeastOfRuns() const;
  static bool Serve(const std::vector<std::string>& words);  // true if this process was started by Run

 private:
  std::string _name;
};
