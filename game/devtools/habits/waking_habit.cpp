#include "game/cafe/mice/worker_mouse.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/tasks.h"

namespace {

// Wakes a dozing mouse now and then. When the quest asks for one and none is in reach, it follows the quest's guide.
class WakingHabit : public Habit {
 public:
  bool PlayAtHome() override {
    auto mice = Scenes::FindAll<WorkerMouse>();
    std::erase_if(mice, [](auto mouse) { return mouse->State != MouseState::Lazy; });
    if (mice.empty()) return false;
    auto wakeOne = [&] { return std::ranges::any_of(mice, Tap); };
    if (!Tasks::QuestAsksFor(MainQuestType::WakeUpWorker)) return _wakes.Try(wakeOne);
    return wakeOne() || _searches.Try([] { return Finger::Press("Home/MainQuest/Guide"); });
  }

 private:
  static bool Tap(WorkerMouse* mouse) { return Finger::TapOnFloor(mouse->Object()); }

  NowAndThen _wakes{std::chrono::minutes(2)}, _searches{std::chrono::minutes(1)};
};
HABIT(WakingHabit)

}  // namespace
