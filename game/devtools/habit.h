#pragma once

#include "game/data/items/app.h"
#include "game/devtools/finger.h"
#include "game/ui/window_name.h"

// Whose turn at home comes first. Habits of one kind take turns, and who has waited for long goes before all.
enum class Eagerness { AtOnce, Soon, WhenIdle };

// What the simulated player does about one feature, one touch at a time. A habit stands in a file of its own in
// habits/ and announces itself with HABIT. It outlives a closing of the game, so it keeps nothing of it: at each touch
// it looks at what is shown.
class Habit {
 public:
  static constexpr double Pause = 2.5;  // seconds to look and think before a touch

  const ::Eagerness Eagerness;

  explicit Habit(::Eagerness eagerness = ::Eagerness::Soon) : Eagerness(eagerness) {}
  virtual ~Habit() = default;

  // Before each touch, whoever makes it.
  virtual void Watch() {}
  // With the home screen on top. False: it wants nothing now, and has touched nothing.
  virtual bool PlayAtHome() { return false; }
  // With another window on top. False: it does not handle that one, or is done there.
  bool PlayIn(WindowName window);

  // The habits that have announced themselves, by the names of their classes.
  using Maker = std::unique_ptr<Habit> (*)();
  static std::map<std::string, Maker>& Kinds();

 protected:
  // For the constructor: what to touch in a window. Several habits may handle one; the player leaves it when all of
  // them answer false.
  void Handle(WindowName window, std::function<bool()> touch);
  // Presses the first of these that can be pressed.
  void Handle(WindowName window, std::initializer_list<const char*> buttons);

  // For PlayAtHome: takes out the phone, and opens the app with the next touch. False while the app is locked.
  bool OpenApp(AppType app);

 private:
  std::map<WindowName, std::function<bool()>> _touches;
  std::optional<AppType> _wantedApp;
};

#define HABIT(Class)                             \
  [[maybe_unused]] const auto announced##Class = \
      Habit::Kinds().emplace(#Class, [] { return std::unique_ptr<Habit>(new Class); });

// For what is worth a look only now and then. It goes by the device's clock, so time away counts.
class NowAndThen {
 public:
  explicit NowAndThen(TimeSpan interval) : _interval(interval) {}

  // Tries the touch when its time has come, the first time at once. The wait begins when the touch answers true.
  bool Try(const std::function<bool()>& touch);

 private:
  TimeSpan _interval;
  std::optional<DateTime> _last;
};

// The same for what each cafe has: that of one says nothing of the others.
class NowAndThenInEachCafe {
 public:
  explicit NowAndThenInEachCafe(TimeSpan interval) : _interval(interval) {}

  bool Try(const std::function<bool()>& touch);

 private:
  TimeSpan _interval;
  std::map<int, NowAndThen> _ofCafe;
};
