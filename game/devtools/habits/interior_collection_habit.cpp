#include "game/devtools/habit.h"

namespace {

// Looks once a day at the sets of interiors.
class InteriorCollectionHabit : public Habit {
 public:
  bool PlayAtHome() override {
    return _visits.Try([this] { return OpenApp(AppType::Interior); });
  }

 private:
  NowAndThen _visits{std::chrono::hours(24)};
};
HABIT(InteriorCollectionHabit)

}  // namespace
