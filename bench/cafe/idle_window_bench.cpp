/*
 * Measures in real time how many cores the game keeps busy in its window, whether left alone,
 * panned, in the background or minimised, and how soon it answers a touch. A routine inside the
 * running game does it all: it pushes SDL events, waits, notes its figures and finally quits the
 * program. Each state builds on the events pushed before it, so the order of the steps matters.
 */
#include <SDL2/SDL.h>

#include "bench/full_third_cafe.h"
#include "bench/yardstick.h"

namespace {

using Moment = std::chrono::steady_clock;

double SecondsSince(Moment::time_point begin) { return std::chrono::duration<double>(Moment::now() - begin).count(); }

// What the player and the desktop do.
void Change(SDL_WindowEventID change) {
  SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(change)}};
  SDL_PushEvent(&event);
}
void Press(SDL_EventType type) {
  SDL_Event event{.button = {.type = type, .button = SDL_BUTTON_LEFT}};
  SDL_PushEvent(&event);
}
Task<> Pan() {
  for (;; co_await NextFrame()) {
    // Swings between -0.3 and 0.3, so the finger moves from 0.2 to 0.8 of the screen's width.
    float way = 0.3f * static_cast<float>(std::sin(Clock::RealTime()));
    auto phase = Input::Touches().empty() ? TouchPhase::Began : TouchPhase::Moved;
    Input::Feed({.Phase = phase, .Position = Screen::Size() * vec2(0.5f + way, 0.5f)});
  }
}

// How many the process keeps busy, with all its threads.
Task<double> CoresUsed() {
  constexpr double settling = 3, measured = 60, often = 0.25;
  co_await RealSeconds(settling);
  Yardstick machine(Yardstick::Painting);
  auto begin = Moment::now();
  // The yardstick's own seconds are taken off both readings. With 10 worked and 1 of them its own
  // before, then 25 and 4 after, 21 - 9 = 12 seconds remain, or 0.2 cores over a minute.
  double before = WorkedSecondsOfProcess() - machine.Seconds();
  while (SecondsSince(begin) < measured) {
    co_await RealSeconds(often);
    machine.Measure();
  }
  double worked = WorkedSecondsOfProcess() - machine.Seconds() - before;
  // Divided by the time that really passed, since the last wait may end after the sixty seconds.
  co_return machine.OnUsualDay(worked) / SecondsSince(begin);
}

// From a touch to the end of the picture after it, as it usually is. The hand moves while the game waits.
Task<double> SecondsToAnswer() {
  constexpr double resting = 1.5;
  constexpr int touches = 21;
  Yardstick machine(Yardstick::Painting);
  std::vector<double> times;
  while (times.size() < touches) {
    co_await RealSeconds(resting + Random::Real(0, 0.1));
    // The touch comes from another thread, 10 ms later, so that this routine is already waiting
    // for it. Its time is taken once the event is pushed.
    auto touch = std::async(std::launch::async, [] {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      Press(SDL_MOUSEBUTTONDOWN);
      return Moment::now();
    });
    co_await Until([] { return !Input::Touches().empty(); });
    co_await EndOfFrame();
    times.push_back(SecondsSince(touch.get()));
    // Without the release, the next round would find the old touch and end its wait at once.
    Press(SDL_MOUSEBUTTONUP);
    machine.Measure();
  }
  // The median: of 21 sorted times, the one at index 10 has ten on either side, so a few slow
  // answers do not count.
  std::ranges::nth_element(times, times.begin() + touches / 2);
  co_return machine.OnUsualDay(times[touches / 2]);
}

Task<> Measure(Listener& hand, Json& figures) {
  figures["Answer"] = co_await SecondsToAnswer();
  figures["ByItself"] = co_await CoresUsed();
  hand.StartRoutine("Pan", Pan());
  figures["Panned"] = co_await CoresUsed();
  hand.StopRoutine("Pan");
  // Pan never feeds the end of its touch, so the release has to come from here.
  Press(SDL_MOUSEBUTTONUP);
  Change(SDL_WINDOWEVENT_FOCUS_LOST);
  figures["Behind"] = co_await CoresUsed();
  Change(SDL_WINDOWEVENT_MINIMIZED);
  figures["Minimised"] = co_await CoresUsed();
  Program::Quit();
}

Json PlayInWindow(const std::string&) {
  FullThirdCafe cafe;
  Json figures;
  Listener hand;
  // The routine keeps references to both the listener and the figures, which therefore have to
  // live until Run returns.
  hand.StartRoutine(Measure(hand, figures));
  Program::Run();
  return figures;
}
const NewProcess InWindow("InWindow", PlayInWindow);

// In real time, on the display that the script has started. Nothing there is a graphics card.
void IdleWindow(benchmark::State& state) {
  for (auto _ : state) {
    auto figures = InWindow.Run().get<std::map<std::string, double>>();
    Figure::AtMost(state, "cores, by itself", figures.at("ByItself"), 0.25);
    Figure::AtMost(state, "while the player pans", figures.at("Panned"), 0.8);
    Figure::AtMost(state, "in the background", figures.at("Behind"), 0.05);
    Figure::AtMost(state, "minimised", figures.at("Minimised"), 0.01);
    Figure::AtMost(state, "seconds to answer a touch", figures.at("Answer"), 1.0 / 30);
  }
}
BENCHMARK(IdleWindow)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
