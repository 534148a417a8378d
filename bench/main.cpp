#include <benchmark/benchmark.h>

int main(int count, char** arguments) {
  Log::SetLevel(LogLevel::Error);  // the game's notes would bury the figures
  benchmark::Initialize(&count, arguments);
  if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
  benchmark::RunSpecifiedBenchmarks();
  benchmark::Shutdown();
}
