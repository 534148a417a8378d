#include "game/devtools/habit.h"

namespace {

// Takes the reward of each quest that is done.
class MainQuestHabit : public Habit {
 public:
  MainQuestHabit() : Habit(Eagerness::AtOnce) {}

  bool PlayAtHome() override { return Finger::Press("Home/QuestComplete"); }
};
HABIT(MainQuestHabit)

}  // namespace
