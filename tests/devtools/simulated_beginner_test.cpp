/*
 * Lets a simulated player run on made-up habits and checks how it shares its time between them and
 * gets out of windows. The fixture registers the habits by name, a player can be given just those
 * names, and the destructor puts the real registry back.
 */
#include <gtest/gtest.h>

#include "tests/new_cafe_test.h"

namespace {

// Always wants to act at once.
struct GreedyHabit : Habit {
  GreedyHabit() : Habit(Eagerness::AtOnce) {}
  bool PlayAtHome() override { return true; }
};

// Opens the settings now and then, and would stay there for ever.
struct DawdlingHabit : Habit {
  DawdlingHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::Setting, [] { return true; });
  }
  bool PlayAtHome() override {
    return Visits.Try([this] { return OpenApp(AppType::Setting); });
  }
  NowAndThen Visits{std::chrono::hours(1)};
};

struct SimulatedBeginnerTest : NewCafeTest {
  ~SimulatedBeginnerTest() { Habit::Kinds() = _realKinds; }

  template <class T>
  static void Announce(const std::string& name) {
    Habit::Kinds()[name] = [] { return std::unique_ptr<Habit>(new T); };
  }

 private:
  // Copied while the fixture is built, before a test can announce its own kinds, so the destructor
  // has the untouched map to restore.
  std::map<std::string, Habit::Maker> _realKinds = Habit::Kinds();
};

TEST_F(SimulatedBeginnerTest, NoHabitStarvesAnotherAtHomeOrInItsWindow) {
  Announce<GreedyHabit>("Greedy");
  Announce<DawdlingHabit>("Dawdling");
  SimulatedPlayer player(Game, {"Greedy", "Dawdling"});
  auto isInSettings = [] { return UINavigation::IsCurrent(WindowName::Setting); };
  player.PlayUntil(isInSettings, 2);
  player.PlayUntil([] { return UINavigation::IsCurrent(WindowName::Home); }, 6);
  // Visits are an hour apart, so this wait must run out, which PlayUntil reports by throwing;
  // booting with an hour below makes the next visit due.
  EXPECT_THROW(player.PlayUntil(isInSettings, 1.5), std::runtime_error) << "it has just been there";
  Game.Boot(std::chrono::hours(1));
  player.PlayUntil(isInSettings, 2);
}

TEST_F(SimulatedBeginnerTest, LeavesAWindowThatNoHabitHandles) {
  UINavigation::Push(WindowName::LanguageSettings);
  SimulatedPlayer(Game).PlayUntil([] { return !UINavigation::ContainsWindow(WindowName::LanguageSettings); }, 0.2);
}

}  // namespace
