#include "bench/full_third_cafe.h"
#include "bench/measure.h"

namespace {

void StepFrame() { Program::Step(FrameSeconds); }

void ThirdCafeWithoutDrawing(benchmark::State& state) {
  constexpr int frames = 60 * 60;
  FullThirdCafe cafe;
  double seconds = 0;
  for (auto _ : state) {
    cafe.ChangeWeather();
    seconds += SecondsOf(frames, StepFrame) / frames;
  }
  Figure::AtMost(state, "share of a frame", seconds / static_cast<double>(state.iterations()) / FrameSeconds, 0.02);
}
BENCHMARK(ThirdCafeWithoutDrawing)->Iterations(5)->Unit(benchmark::kMillisecond);

// The weather changes during the first half of the frames.
void ThirdCafeDrawn(benchmark::State& state) {
  FullThirdCafe cafe;
  WindowWithoutCard window;
  cafe.RunSeconds(1, FrameSeconds);  // its first picture was drawn behind the title
  cafe.ChangeWeather();
  double all = 0;
  double longest = 0;
  for (auto _ : state) {
    double share = SecondsOf(1, StepFrame) / FrameSeconds;
    all += share;
    longest = std::max(longest, share);
  }
  Figure::AtMost(state, "share of a frame", all / static_cast<double>(state.iterations()), 0.5);
  Figure::AtMost(state, "of the longest", longest, 1);
  cafe.Shot("third_cafe");
}
BENCHMARK(ThirdCafeDrawn)->Iterations(1000)->Unit(benchmark::kMillisecond);

}  // namespace
