#include "bench/measure.h"

int main(int count, char** arguments) {
  Log::SetLevel(LogLevel::Error);  // the game's messages would bury the figures
  if (NewProcess::Serve({arguments + 1, arguments + count})) return 0;
  benchmark::Initialize(&count, arguments);
  if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
  benchmark::RunSpecifiedBenchmarks();
  benchmark::Shutdown();
  fmt::print("{}\n", Figure::AreAllMet() ? "Every figure is within its bound." : "A figure has MISSED its bound.");
  return Figure::AreAllMet() ? 0 : 1;
}
