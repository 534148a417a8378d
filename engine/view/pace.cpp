#include "engine/view/pace.h"

#include <SDL.h>

namespace engine {
namespace {

constexpr double LivelySeconds = 1;
constexpr int RestingRate = 30;    // frames per second while nobody touches the game
constexpr int BackgroundRate = 3;  // while the player is using another window
constexpr int MinimisedRate = 1;   // when there is nothing to see; the cafe keeps earning

constexpr double LongestSeen = 0.05;  // short enough for walkers
constexpr double LongestUnseen = 0.26;

using Moment = std::chrono::steady_clock::time_point;
Moment Now() { return std::chrono::steady_clock::now(); }

class Rhythm : public Listener {
 public:
  Rhythm() {
    Listen(Program::OnFocused, [this](bool isFocused) { _isBehind = !isFocused; });
    Listen(Program::OnPaused, [this](bool isPaused) { _isMinimised = isPaused; });
  }

  void Follow(int displayRate) { _displayRate = displayRate; }
  double LongestFrame() const { return _isMinimised ? LongestUnseen : LongestSeen; }
  void Enliven() { _livelyUntil = Clock::RealTime() + LivelySeconds; }

  void Wait() {
    std::this_thread::sleep_until(After(Pace::EvenRate(Screen::FrameRate(), _displayRate)));
    auto due = After(Rate());
    bool isTouched = false;
    for (int left = MillisecondsTo(due); left > 0 && !isTouched; left = MillisecondsTo(due))
      isTouched = SDL_WaitEventTimeout(nullptr, left);
    if (!isTouched) std::this_thread::sleep_until(due);  // the rest of a millisecond
    // Counting from the time it was due keeps the frames in step with the display.
    constexpr auto late = std::chrono::milliseconds(5);
    _last = isTouched || Now() > due + late ? Now() : due;
  }

 private:
  double Rate() const {
    if (_isMinimised) return MinimisedRate;
    if (_isBehind) return BackgroundRate;
    bool isLively = Clock::RealTime() < _livelyUntil;
    return Pace::EvenRate(isLively ? Screen::FrameRate() : std::min(Screen::FrameRate(), RestingRate), _displayRate);
  }
  Moment After(double rate) const {
    return _last + std::chrono::duration_cast<Moment::duration>(std::chrono::duration<double>(1.0 / rate));
  }
  static int MillisecondsTo(Moment due) {
    return static_cast<int>(std::chrono::duration_cast<std::chrono::milliseconds>(due - Now()).count());
  }

  bool _isBehind = false, _isMinimised = false;
  double _livelyUntil = 0;
  int _displayRate = 0;
  Moment _last = Now();
};
Static<Rhythm> s_rhythm;

}  // namespace

void Pace::Enliven() { s_rhythm->Enliven(); }
void Pace::Wait() { s_rhythm->Wait(); }
void Pace::Follow(int displayRate) { s_rhythm->Follow(displayRate); }
double Pace::EvenRate(double rate, int displayRate) {
  constexpr int usual = 60;
  double display = displayRate > 0 ? displayRate : usual;
  return display / std::max(1.0, std::ceil(display / rate - 0.5));
}
double Pace::LongestFrame() { return s_rhythm->LongestFrame(); }

}  // namespace engine
