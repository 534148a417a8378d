#pragma once

#include <benchmark/benchmark.h>

constexpr double FrameSeconds = 1.0 / 60;
constexpr double Megabyte = 1'000'000;

// Prints each figure with its bound. A missed bound is marked, and makes the whole run fail.
namespace Figure {
void AtMost(benchmark::State& state, const std::string& name, double value, double bound);
void AtLeast(benchmark::State& state, const std::string& name, double value, double bound);
void Fail(benchmark::State& state, const std::string& why);  // if there was nothing valid to measure
bool AreAllMet();
}  // namespace Figure

// The processor time of this thread, which does not count the time spent waiting for a processor.
double WorkedSeconds();
double WorkedSecondsOfProcess();  // of all its threads

template <class Work>
double SecondsOf(int times, Work work) {
  double start = WorkedSeconds();
  for (int i = 0; i < times; i++) work();
  return WorkedSeconds() - start;
}

// The memory used by the whole process, including libraries and fonts.
double ResidentBytes();
double MostResidentBytes();

// While it exists, every frame is drawn into a window of 540 x 960, without a graphics card or a display.
struct WindowWithoutCard {
  WindowWithoutCard();
  ~WindowWithoutCard() { Screen::CloseWindow(); }
};

// Runs a measurement in a new process, where no caches are warm and no memory has been used yet.
class NewProcess {
 public:
  using Measurement = Json (*)(const std::string& argument);
  NewProcess(std::string name, Measurement measurement);  // must be defined outside functions

  Json Run(const std::string& argument = "") const;
  // For times, which the measurement returns as a list or by name. Runs it three times and returns the shortest of each
  // time: the game does the same work in each run, while other work on the machine delays some runs more than others.
  Json LeastOfRuns() const;
  static bool Serve(const std::vector<std::string>& words);  // true if this process was started by Run

 private:
  std::string _name;
};
