#include "bench/measure.h"
#include "tests/floor/unattended_cafe.h"

namespace {

// Fails when anybody stops working, memory grows or coins are missing.
void UnattendedDay(benchmark::State& state) {
  constexpr int hours = 24;
  UnattendedCafe cafe;
  for (auto _ : state)
    if (auto fault = cafe.FaultAfter(hours); !fault.empty()) {
      Figure::Fail(state, fault);
      return;
    }
  state.counters["times faster than real time"] =
      benchmark::Counter(hours * 3600, benchmark::Counter::kIsIterationInvariantRate);
}
BENCHMARK(UnattendedDay)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
