#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/offline_reward_window_context.h"

namespace {

// Collects from the cold brew of each cafe, without an ad: at each visit, and now and then while it stays.
class OfflineRewardHabit : public Habit {
 public:
  OfflineRewardHabit() { Handle(WindowName::OfflineReward, Collect); }

  bool PlayAtHome() override {
    return _visits.Try([] { return Finger::Press("Home/OfflineReward/Button"); });
  }

 private:
  static bool Collect() {
    if (!ContextOf<OfflineRewardWindowContext>()->IsRewardGrantable.Get()) return false;
    Finger::Press("OfflineReward/Plain/Get");
    return true;  // the plain button takes a moment to appear
  }

  NowAndThenInEachCafe _visits{std::chrono::minutes(30)};
};
HABIT(OfflineRewardHabit)

}  // namespace
