#include "game/devtools/habit.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"

namespace {

// After each new medal, looks at what comes next.
class RoadmapHabit : public Habit {
 public:
  bool PlayAtHome() override {
    int cafe = GameLogic::Cafe().CurrentCafeIndex();
    int medal = GameLogic::Cafe().CurrentMedalIndex(cafe);
    if (medal <= _seenMedals[cafe] || !Finger::Press("Home/Fame")) return false;
    _seenMedals[cafe] = medal;
    return true;
  }

 private:
  std::map<int, int> _seenMedals;  // by cafe
};
HABIT(RoadmapHabit)

}  // namespace
