/*
 * Opens the onboarding quest when its badge is there, and claims one thing per call: a grantable
 * mission, then the present. Tabs with a badge come last, so that the day in view is finished
 * before it turns to another.
 */
#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/quests/onboarding_quest_window_context.h"

namespace {

// Claims the rewards of the missions of the first days.
class MissionsHabit : public Habit {
 public:
  MissionsHabit() { Handle(WindowName::OnboardingQuest, Claim); }

  bool PlayAtHome() override {
    return PlayScript::Find("Home/OnboardingQuest/Badge") && Finger::Press("Home/OnboardingQuest/Button");
  }

 private:
  static bool Claim() {
    for (auto& mission : ContextOf<OnboardingQuestWindowContext>()->Missions)
      if (mission->ButtonType.Get() == MissionButtonType::Grantable) return Finger::PressIn(*mission, "Grant");
    if (Finger::Press("OnboardingQuest/Present/Claim")) return true;
    // The type is spelled out because + cannot join two plain string literals.
    for (std::string tab : {"OnboardingQuest/Day1", "OnboardingQuest/Day2", "OnboardingQuest/Day3"})
      if (PlayScript::Find(tab + "/Badge")) return Finger::Press(tab);
    return false;
  }
};
HABIT(MissionsHabit)

}  // namespace
