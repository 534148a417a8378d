/*
 * Turns an open onboarding mission about mice into a trip: from home to the mission list, from
 * there to the mouse, and then to the taps. Mission() is looked up again at each stage.
 * _isOnTheWay limits the list's handler to trips that began here, while the two focus handlers act
 * whenever the mission is open, however the mouse came into focus.
 */
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/tasks.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/quests/onboarding_quest_window_context.h"

namespace {

using enum OnboardingMission;

// Goes to a mouse when a mission asks for it: tickles a worker until it has had enough, and a manager, who also
// shows a trick.
class TicklingHabit : public Habit {
 public:
  TicklingHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::OnboardingQuest, [this] { return _isOnTheWay && FollowMission(); });
    Handle(WindowName::FocusMode, [] { return Tasks::MissionAsksFor(PlayWorker) && TickleFocused<WorkerMouse>(); });
    Handle(WindowName::ManagerFocus, [] {
      // Tickling goes first, and the wave follows if that mission is not open or the tap fails.
      return (Tasks::MissionAsksFor(PlayManager) && TickleFocused<ManagerMouse>()) ||
             (Tasks::MissionAsksFor(TouchManagerButton) && Finger::Press("ManagerFocus/Wave"));
    });
  }

  bool PlayAtHome() override {
    _isOnTheWay = Mission() && _attempts.Try([] { return Finger::Press("Home/OnboardingQuest/Button"); });
    return _isOnTheWay;
  }

 private:
  static const DataTable::OnboardingQuest* Mission() {
    // The order is the priority: a worker's mission is followed before a manager's.
    for (auto type : {PlayWorker, PlayManager, TouchManagerButton})
      if (auto mission = Tasks::OpenMission(type)) return mission;
    return nullptr;
  }

  bool FollowMission() {
    auto mission = Mission();
    if (!mission) return false;
    for (auto& cell : ContextOf<OnboardingQuestWindowContext>()->Missions)
      if (cell->MissionIndex() == mission->QuestIndex) {
        // The trip through the list ends here, so the list is not followed again if it reappears.
        _isOnTheWay = false;
        return Finger::PressIn(*cell, "Waiting/Go");
      }
    // The mission's cell is not listed, so its day is opened. The flag stays set, and the next
    // call can find the cell.
    return Finger::Press(fmt::format("OnboardingQuest/Day{}", mission->Day()));
  }

  template <class Kind>
  static bool TickleFocused() {
    // The cast gives null if the focus is on another kind of mouse or on something else, and then
    // nothing is tapped.
    auto mouse = dynamic_cast<Kind*>(ContextOf<FocusModeWindowContext>()->FocusTarget.Get());
    return mouse && Finger::TapOnFloor(mouse->Object());
  }

  NowAndThen _attempts{std::chrono::minutes(5)};
  bool _isOnTheWay = false;
};
HABIT(TicklingHabit)

}  // namespace
