#include "bench/full_third_cafe.h"
#include "bench/yardstick.h"
#include "game/app/scenes/scene_loader.h"
#include "tests/ui/window_ways.h"

namespace {

constexpr double SecondsUpToTheDoor = 5;

// Measures the work of each frame, from the call that opens a window to the second frame that shows it, when its lists
// have their cells. The work of the call itself counts towards the first frame.
class Opening : public Listener {
 public:
  explicit Opening(WindowName window) { StartRoutine(Watch(window)); }

  bool HasOpened() const { return _framesShown == 2; }
  double LongestTwoFrames() const { return _longestTwo; }

 private:
  Task<> Watch(WindowName name) {
    double frameBefore = 0;
    while (!HasOpened()) {
      double start = WorkedSeconds();
      co_await EndOfFrame();
      // A change of scene does not count as opening a window, since a curtain covers it.
      double frame = SceneLoader::IsSceneLoading() ? 0 : WorkedSeconds() - start;
      _longestTwo = std::max(_longestTwo, std::exchange(frameBefore, frame) + frame);
      if (auto window = UIWindow::Get(name); _framesShown > 0 || (window && !window->IsHidden())) _framesShown++;
    }
  }

  int _framesShown = 0;
  double _longestTwo = 0;
};

// Opens it for the first time in its process, so that its layout has to be read, and its letters and pictures made.
double SecondsOfOpening(TestGame& game, const FeatureWindows& feature, const WayToWindow& way) {
  constexpr double frameOfWaiting = 0.1;
  feature.GoToStart(game);
  game.RunSeconds(0.5, frameOfWaiting);
  Opening opening(way.Window);
  way.Open(game);
  game.RunSeconds(2 * FrameSeconds, FrameSeconds);
  for (int frame = 0; frame < 60 && !opening.HasOpened(); frame++) Program::Step(FrameSeconds);
  if (!opening.HasOpened()) throw std::runtime_error(EnumName(way.Window) + " does not open");
  game.RunSeconds(0.5, frameOfWaiting);
  return opening.LongestTwoFrames();
}

Json OpenEveryWindow(const std::string&) {
  FullThirdCafe cafe;
  for (auto& feature : WindowWays::All())
    if (feature.Prepare) feature.Prepare(cafe, SaveSize::Huge);
  cafe.ReachHome();
  Program::OnPaused.Raise(true);
  cafe.RunSeconds(1);
  cafe.Boot();
  WindowWithoutCard window;
  cafe.RunSeconds(SecondsUpToTheDoor, FrameSeconds);
  cafe.ReachHome();
  Yardstick machine(Yardstick::Opening);
  std::map<std::string, double> seconds;
  for (auto& feature : WindowWays::All()) {
    for (auto& way : feature.Windows) {
      seconds[EnumName(way.Window)] = SecondsOfOpening(cafe, feature, way);
      machine.Measure();
    }
    Ways::GoHome(cafe);
    cafe.ReachHome();
  }
  for (auto& [window, opening] : seconds) opening = machine.OnUsualDay(opening);
  return {{"Seconds", seconds}, {"Bytes", MostResidentBytes()}};
}
const NewProcess EveryWindow("EveryWindow", OpenEveryWindow);

// With the save of the full third cafe and the huge data of each feature's window tests, drawn.
void OpenEachWindow(benchmark::State& state) {
  for (auto _ : state) {
    auto figures = EveryWindow.LeastOfRuns();
    auto seconds = figures.at("Seconds").get<std::map<std::string, double>>();
    auto& [slowest, longest] = *std::ranges::max_element(seconds, {}, [](auto& window) { return window.second; });
    state.counters["windows"] = static_cast<double>(seconds.size());
    Figure::AtMost(state, "frames of the slowest, " + slowest, longest / FrameSeconds, 2);
    Figure::AtMost(state, "most megabytes", figures.at("Bytes").get<double>() / Megabyte, 200);
  }
}
BENCHMARK(OpenEachWindow)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
