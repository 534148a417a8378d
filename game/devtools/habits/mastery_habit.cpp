/*
 * Visits the mastery app when the upgrade timer is executed or a mastery is worth a visit, then
 * opens its cell and presses the upgrade button. IsWorthAVisit sets the rule for home and for both
 * windows, so they agree on what can be afforded.
 */
#include "game/data/items/item.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/savings.h"
#include "game/save/models/count_down_time_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/mastery/mastery_info_window_context.h"
#include "game/ui/windows/mastery/mastery_window_context.h"

namespace {

// Opens every mastery, and keeps one upgrade running while there is cash to spare.
class MasteryHabit : public Habit {
 public:
  MasteryHabit() {
    Handle(WindowName::Mastery, TendList);
    Handle(WindowName::MasteryInfo, [] {
      return ContextOf<MasteryInfoWindowContext>()->IsUpgradable.Get() && WantedMastery() &&
             Finger::Press("MasteryInfo/Goal/Upgrade");
    });
  }

  bool PlayAtHome() override {
    // There may be no timer. An executed one is reason enough for a visit, even if no mastery is
    // wanted.
    auto timer = MasteryUpgradeContext::UpgradeTimer();
    return ((timer && timer->IsExecuted) || WantedMastery()) && OpenApp(AppType::Mastery);
  }

 private:
  static bool IsWorthAVisit(int mastery) {
    constexpr int spare = 2;  // times the price
    auto saved = Saved::Masteries();
    if (!MasteryCellContext::IsReady(mastery)) return false;
    // At level 0, being ready is enough and cash is not checked. Above that, twice the price must
    // be spare: a cost of 300 asks for 600.
    if (saved->GetMasteryLevel(mastery) < 1) return true;
    return CanSpareCash(spare * saved->GetMasteryData(mastery)->LevelUpCost);
  }

  static std::shared_ptr<MasteryCellContext> WantedMastery() {
    // PlayAtHome calls this too, so it reads the cells before the mastery window is opened.
    for (auto& cell : ContextOf<MasteryWindowContext>()->MasteryCells)
      if (IsWorthAVisit(cell->MasteryIndex)) return cell;
    return nullptr;
  }

  static bool TendList() {
    auto cell = WantedMastery();
    return cell && Finger::PressIn(*cell, cell->IsLocked.Get() ? "Locked/Unlock" : "Open");
  }
};
HABIT(MasteryHabit)

}  // namespace
