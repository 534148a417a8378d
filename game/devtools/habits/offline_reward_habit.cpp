#include "game/devtools/habit.h"

namespace {

// Takes what the cafe has earned meanwhile, without an ad.
class OfflineRewardHabit : public Habit {
 public:
  OfflineRewardHabit() { Handle(WindowName::OfflineReward, {"FocusMode/Cancel", "OfflineReward/Plain/Get"}); }
};
HABIT(OfflineRewardHabit)

}  // namespace
