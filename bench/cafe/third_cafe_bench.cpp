/*
 * Measures which share of a sixtieth of a second the full third cafe needs for a frame, once
 * without a window in this process and once drawn, in new processes. The drawn frames come back
 * one by one, so that both their mean and the longest of them have a bound.
 */
#include "bench/full_third_cafe.h"
#include "bench/yardstick.h"

namespace {

void StepFrame() { Program::Step(FrameSeconds); }

void ThirdCafeWithoutDrawing(benchmark::State& state) {
  constexpr int frames = 60 * 60;
  FullThirdCafe cafe;
  Yardstick machine(Yardstick::Thinking);
  double seconds = 0;
  for (auto _ : state) {
    cafe.ChangeWeather();
    seconds += machine.SecondsOf(frames, StepFrame);
  }
  // Five iterations of 3600 frames are 300 seconds of play, so a share of 0.02 allows 6 seconds of
  // work.
  double played = frames * static_cast<double>(state.iterations()) * FrameSeconds;
  Figure::AtMost(state, "share of a frame", machine.OnUsualDay(seconds) / played, 0.02);
}
BENCHMARK(ThirdCafeWithoutDrawing)->Iterations(5)->Unit(benchmark::kMillisecond);

// The weather changes during the first half of the frames.
Json DrawThousandFrames(const std::string&) {
  constexpr int frames = 1000;
  FullThirdCafe cafe;
  WindowWithoutCard window;
  cafe.RunSeconds(1, FrameSeconds);  // its first picture was drawn behind the title
  cafe.ChangeWeather();
  Yardstick machine(Yardstick::Painting);
  std::vector<double> shares;
  while (shares.size() < frames) shares.push_back(machine.SecondsOf(1, StepFrame) / FrameSeconds);
  for (auto& share : shares) share = machine.OnUsualDay(share);
  cafe.Shot("third_cafe");
  return shares;
}
const NewProcess Drawing("Drawing", DrawThousandFrames);

void ThirdCafeDrawn(benchmark::State& state) {
  for (auto _ : state) {
    // The least is taken for each frame by its place in the list, so the longest below is a frame
    // that was slow in all runs.
    auto shares = Drawing.LeastOfRuns().get<std::vector<double>>();
    double all = std::accumulate(shares.begin(), shares.end(), 0.0);
    Figure::AtMost(state, "share of a frame", all / static_cast<double>(shares.size()), 0.5);
    Figure::AtMost(state, "of the longest", std::ranges::max(shares), 1);
  }
}
BENCHMARK(ThirdCafeDrawn)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
