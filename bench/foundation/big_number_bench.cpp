/*
 * Checks that adding big numbers allocates nothing and takes at most ten times as long as adding
 * doubles. To count allocations, it replaces the global operator new, which holds for the whole
 * program it is linked into.
 */
#include <new>

#include "bench/measure.h"

namespace {
// One count for each thread, so that allocations of other threads do not spoil the figure.
thread_local int64_t s_allocations = 0;
}
void* operator new(size_t size) {
  s_allocations++;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
// Memory from the operator new above comes from malloc, so both forms of delete have to use free.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {

// Each sum needs the one before it.
template <class Number>
double SecondsOfAdding(Number sum, Number added) {
  constexpr int Count = 10'000'000;
  double start = WorkedSeconds();
  for (int i = 0; i < Count; i++) {
    sum = sum + added;
    benchmark::DoNotOptimize(sum);
  }
  return WorkedSeconds() - start;
}

// An amount may take ten times as long to add as a double.
void AddBigNumbers(benchmark::State& state) {
  for (auto _ : state) {
    int64_t allocations = s_allocations;
    double amount = SecondsOfAdding<BigNumber>({1, 5}, {1.5, 4});
    Figure::AtMost(state, "allocations", static_cast<double>(s_allocations - allocations), 0);
    Figure::AtMost(state, "times a double", amount / SecondsOfAdding<double>(1, 1.5), 10);
  }
}
BENCHMARK(AddBigNumbers)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
