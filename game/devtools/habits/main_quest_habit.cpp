#include "game/devtools/habit.h"

namespace {

// Claims the reward of each finished main quest.
class MainQuestHabit : public Habit {
 public:
  MainQuestHabit() : Habit(Eagerness::AtOnce) {}

  bool PlayAtHome() override { return Finger::Press("Home/QuestComplete"); }
};
HABIT(MainQuestHabit)

}  // namespace
