#include "game/app/scenes/scene_control.h"
#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/offline_reward_window_context.h"

namespace {

// Takes what the cold brew tower of a cafe has gathered, without an ad: at each visit, and now and then while it stays.
class OfflineRewardHabit : public Habit {
 public:
  OfflineRewardHabit() { Handle(WindowName::OfflineReward, Collect); }

  bool PlayAtHome() override {
    auto& visits = _visits.try_emplace(SceneControl::CurrentCafeIndex(), Often).first->second;
    return visits.Try([] { return Finger::Press("Home/OfflineReward/Button"); });
  }

 private:
  static bool Collect() {
    if (!ContextOf<OfflineRewardWindowContext>()->IsRewardGrantable.Get()) return false;
    Finger::Press("OfflineReward/Plain/Get");
    return true;  // the plain button takes a moment to come
  }

  static constexpr std::chrono::minutes Often{30};
  std::map<int, NowAndThen> _visits;  // by cafe
};
HABIT(OfflineRewardHabit)

}  // namespace
