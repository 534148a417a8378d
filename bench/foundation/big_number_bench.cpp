#include <benchmark/benchmark.h>

#include <new>

namespace {
int64_t s_allocations = 0;
}
void* operator new(size_t size) {
  s_allocations++;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {

// Each sum needs the one before it.
template <class Number>
double NanosecondsOfAdding(Number sum, Number added) {
  constexpr int Count = 10'000'000;
  auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < Count; i++) {
    sum = sum + added;
    benchmark::DoNotOptimize(sum);
  }
  return std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - start).count() / Count;
}

// An amount may take ten times as long to add as a double.
void AddBigNumbers(benchmark::State& state) {
  for (auto _ : state) {
    int64_t allocations = s_allocations;
    double amount = NanosecondsOfAdding<BigNumber>({1, 5}, {1.5, 4});
    state.counters["allocations (none)"] = s_allocations - allocations;
    state.counters["times a double (at most 10)"] = amount / NanosecondsOfAdding<double>(1, 1.5);
  }
}
BENCHMARK(AddBigNumbers)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
