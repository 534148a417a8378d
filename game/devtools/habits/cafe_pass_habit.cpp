/*
 * Collects from the pass one touch at a time, in a fixed order: the special reward, the rewards of
 * tasks, then those of the pass. Claim reads the window afresh at each call, so changing the tab
 * is just another touch.
 */
#include "game/devtools/habits/claims.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/pass/cafe_pass_window_context.h"

namespace {

// Hands in the tasks of the pass, then takes its presents.
class CafePassHabit : public Habit {
 public:
  CafePassHabit() { Handle(WindowName::CafePass, Claim); }

  bool PlayAtHome() override { return Finger::Press("Home/CafePassButton/Badge"); }

 private:
  static bool Claim() {
    auto window = ContextOf<CafePassWindowContext>();
    auto special = window->SpecialReward.Get();
    if (special && special->IsActive.Get() && special->IsGrantable.Get()) return Finger::Press("CafePass/Special/Card");
    bool showsMissions = window->WindowType.Get() == CafePassTab::PassMission;
    // Off the tasks tab, this call only presses the way there; a later one that finds the tab
    // showing claims.
    if (window->IsPassMissionRewardGrantable.Get())
      return showsMissions ? Claims::PressMission(window->PassMission.Get()->Missions)
                           : Finger::Press("CafePass/Tasks");
    // With nothing left to claim, false lets the player leave the window.
    if (!window->IsPassRewardGrantable.Get()) return false;
    if (showsMissions) return Finger::Press("CafePass/Tabs/Rewards");
    return Claims::PressReward(window->PassReward.Get()->PairedRewardItemContexts);
  }
};
HABIT(CafePassHabit)

}  // namespace
