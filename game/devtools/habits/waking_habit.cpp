#include "game/cafe/mice/worker_mouse.h"
#include "game/devtools/habit.h"
#include "game/progression/quests/quest_manager.h"

namespace {

// Wakes a dozing mouse that it sees. When the quest asks for one, it lets the quest's guide show where they are.
class WakingHabit : public Habit {
 public:
  bool PlayAtHome() override {
    auto mice = Scenes::FindAll<WorkerMouse>();
    std::erase_if(mice, [](auto mouse) { return mouse->State != MouseState::Lazy; });
    if (mice.empty()) return false;
    auto wakeOne = [&] { return std::ranges::any_of(mice, Tap); };
    if (!IsAskedFor()) return _wakes.Try(wakeOne);
    return wakeOne() || _searches.Try([] { return Finger::Press("Home/MainQuest/Guide"); });
  }

 private:
  static bool Tap(WorkerMouse* mouse) {
    constexpr vec3 belly{0, 2, 0};
    auto point = vec2(Camera::Main()->WorldToScreen(mouse->Object().Position() + belly));
    if (point != glm::clamp(point, vec2(0), Screen::Size()) || Canvas::At(point)) return false;
    PlayScript::Touch(point);
    return true;
  }

  static bool IsAskedFor() {
    auto quests = QuestManager::Instance();
    auto quest = quests->MainQuest();
    return quest && quest->QuestType == MainQuestType::WakeUpWorker && !quests->IsMainQuestCompleted();
  }

  NowAndThen _wakes{std::chrono::minutes(2)}, _searches{std::chrono::minutes(1)};
};
HABIT(WakingHabit)

}  // namespace
