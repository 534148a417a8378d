#pragma once

#include "game/data/items/app.h"
#include "game/devtools/finger.h"
#include "game/ui/window_name.h"

// Which habits go first at home. Equally eager ones take turns, and one that has waited for long goes before all.
enum class Eagerness { AtOnce, Soon, WhenIdle };

// How the simulated player uses one feature, one touch at a time. Each habit has its own file in habits/ and registers
// itself with HABIT. It survives restarts of the game, so it keeps no objects of the game: at each touch it looks at
// what is on the screen.
class Habit {
 public:
  static constexpr double Pause = 2.5;  // seconds to look and think before a touch

  const ::Eagerness Eagerness;

  explicit Habit(::Eagerness eagerness = ::Eagerness::Soon) : Eagerness(eagerness) {}
  virtual ~Habit() = default;

  // Called before each touch, whichever habit makes it.
  virtual void Watch() {}
  // Called with the home screen on top. Returns false if it wants nothing now and has touched nothing.
  virtual bool PlayAtHome() { return false; }
  // Called with another window on top. Returns false if it does not handle that one, or is done there.
  bool PlayIn(WindowName window);

  // The registered habits, by the names of their classes.
  using Maker = std::unique_ptr<Habit> (*)();
  static std::map<std::string, Maker>& Kinds();

 protected:
  // For the constructor: what to touch in a window. Several habits may handle the same one; the player leaves it when
  // all of them return false.
  void Handle(WindowName window, std::function<bool()> touch);
  // Presses the first of these that can be pressed.
  void Handle(WindowName window, std::initializer_list<const char*> buttons);

  // For PlayAtHome: takes out the phone, and opens the app with the next touch. Returns false while the app is locked.
  bool OpenApp(AppType app);

 private:
  std::map<WindowName, std::function<bool()>> _touches;
  std::optional<AppType> _wantedApp;
};

#define HABIT(Class)                             \
  [[maybe_unused]] const auto announced##Class = \
      Habit::Kinds().emplace(#Class, [] { return std::unique_ptr<Habit>(new Class); });

// For touches that are only worth it now and then. Uses the device's clock, so time away counts.
class NowAndThen {
 public:
  explicit NowAndThen(TimeSpan interval) : _interval(interval) {}

  // Tries the touch at once, and later whenever the interval has passed since it last returned true.
  bool Try(const std::function<bool()>& touch);

 private:
  TimeSpan _interval;
  std::optional<DateTime> _last;
};

// The same, with a separate interval for each cafe.
class NowAndThenInEachCafe {
 public:
  explicit NowAndThenInEachCafe(TimeSpan interval) : _interval(interval) {}

  bool Try(const std::function<bool()>& touch);

 private:
  TimeSpan _interval;
  std::map<int, NowAndThen> _ofCafe;
};
