/*
 * Runs the benchmarks and prints their figures, or, as a child started by NewProcess, takes a
 * single measurement and ends. A run of the benchmarks returns 1 if a figure missed its bound or
 * an argument is unknown.
 */
#include "bench/measure.h"

// Each figure in a line of its own.
class FigureReporter : public benchmark::BenchmarkReporter {
  // With false, the library would run no benchmarks.
  bool ReportContext(const Context&) override { return true; }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (auto& run : runs) {
      fmt::print("{}, {:.4g} {} {}\n", run.run_name.function_name, run.GetAdjustedRealTime(),
                 benchmark::GetTimeUnitString(run.time_unit), run.error_message);
      for (auto& [figure, counter] : run.counters) fmt::print("{:12.4g}  {}\n", counter.value, figure);
    }
    std::fflush(stdout);
  }
};

int main(int count, char** arguments) {
  Log::SetLevel(LogLevel::Error);  // the game's messages would bury the figures
  // Has to come before the library reads the arguments, since the words for a child are none of
  // its options.
  if (NewProcess::Serve({arguments + 1, arguments + count})) return 0;
  benchmark::Initialize(&count, arguments);
  if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
  FigureReporter reporter;
  benchmark::RunSpecifiedBenchmarks(&reporter);
  benchmark::Shutdown();
  fmt::print("{}\n", Figure::AreAllMet() ? "Every figure is within its bound." : "A figure has MISSED its bound.");
  return Figure::AreAllMet() ? 0 : 1;
}
