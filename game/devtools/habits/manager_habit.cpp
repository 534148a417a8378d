/*
 * Leads managers from the draw through promotion to a desk, with at most one successful touch per
 * call. The class keeps no state: WantsToDraw and WantsToSeat work out the need from the saved
 * data each time. PlayAtHome asks them before it opens a window, and the handlers ask them again
 * on the way, so a chain of windows ends when the need is gone.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/savings.h"
#include "game/devtools/habits/tasks.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/managers/manager_choose_window_context.h"
#include "game/ui/windows/managers/manager_info_window_context.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"

namespace {

// Draws managers with every ticket, and with gems and cash that nothing else needs; while the team is small, with the
// first cash. Promotes and seats managers, and uses the skill of the one in focus.
class ManagerHabit : public Habit {
 public:
  ManagerHabit() {
    Handle(WindowName::ShopGacha, Draw);
    Handle(WindowName::ManagerList, TendList);
    Handle(WindowName::ManagerInfo, Promote);
    Handle(WindowName::ManagerPlacementList, OpenThisCafe);
    Handle(WindowName::ManagerPlacement, OpenFreeDesk);
    Handle(WindowName::ManagerChoose, Choose);
    Handle(WindowName::ManagerFocus, UseSkill);
  }

  bool PlayAtHome() override {
    if (WantsToDraw() && Finger::Press("Home/ShopGachaButton/Button")) return true;
    return (ManagerListWindowContext::HasNotification() || WantsToSeat()) && OpenApp(AppType::Manager);
  }

 private:
  // The lookup of a name before :: ignores functions, so Saved::Managers() still finds the outer
  // Saved although this method has the same name.
  static ManagerDataModel& Saved() { return *Saved::Managers(); }

  // With 2 managers and 150 cash this is true, since 100 is enough for a small team or for the
  // mission. With 3 managers and no such mission, CanSpareCash decides about 800 instead.
  static bool BuysWithCash() {
    constexpr int team = 3, firstCash = 100, spareCash = 800;
    bool isNeeded = Saved().ManagerModelDict.Count() < team || Tasks::MissionAsksFor(OnboardingMission::ManagerGacha);
    return isNeeded ? Item::HasEnough({ItemType::Cash, firstCash}) : CanSpareCash(spareCash);
  }
  static bool BuysWithGems() {
    constexpr int spareGems = 700;
    return Item::HasEnough({ItemType::Gem, spareGems});
  }
  static bool WantsToDraw() {
    return BuysWithCash() || BuysWithGems() || Item::HasEnough({ItemType::NormalGachaTicket, 1}) ||
           Item::HasEnough({ItemType::SpecialGachaTicket, 1});
  }
  // A desk with the value 0 is free, but only the first ones, as many as the mastery value says,
  // count as open. Desks 4, 0, 0 with a value of 1 leave no free desk; with a value of 2 the
  // second one is free. There must also be a manager without a place. Cafe 0 is left out, and
  // OpenThisCafe relies on that.
  static bool WantsToSeat() {
    int cafe = SceneControl::CurrentCafeIndex();
    int open = Saved::Masteries()->GetMasteryValue(MasteryId::Manager);
    auto desks = Saved().GetPlacedManagers(cafe);
    return cafe != 0 && std::ranges::count(desks | std::views::take(open), 0) > 0 &&
           std::ranges::any_of(Saved().ManagerModelDict, [](auto& one) { return !Saved().IsManagerPlaced(one.Index); });
  }

  static bool UseSkill() {
    // The cast gives null if nothing is in focus or if the target is not a manager.
    auto manager = dynamic_cast<ManagerMouse*>(ContextOf<FocusModeWindowContext>()->FocusTarget.Get());
    return manager && !manager->MissesColdBrew() && Finger::Press("ManagerFocus/Use");
  }

  static bool Draw() {
    if (!WantsToDraw()) return false;
    auto window = ContextOf<ShopGachaWindowContext>();
    if (window->SelectedCategory.Get() != GachaCategory::ManagerGacha) return Finger::Press("ShopGacha/Tabs/Managers");
    // Tickets go before cash and gems, and the search runs from the last cell to the first.
    for (auto& cell : std::views::reverse(window->GachaShopCells.All()))
      if (cell->TicketPrice()) return Finger::PressIn(*cell, "Buy");
    // Compares IsNormalGacha with BuysWithCash(): true finds the first normal draw, false the
    // first of the other kind. If there is enough of both cash and gems, cash is used.
    auto single = std::ranges::find(window->GachaShopCells.All(), BuysWithCash(),
                                    [](auto& cell) { return cell->IsNormalGacha.Get(); });
    return Finger::PressIn(**single, "Buy");
  }

  static bool TendList() {
    // Promotions come before seating; the placement button has its turn when no cell has a
    // level-up available.
    for (auto& cell : ContextOf<ManagerListWindowContext>()->Cells)
      if (cell->IsLevelUpAvailable.Get()) return Finger::PressIn(*cell, "Button");
    return WantsToSeat() && Finger::Press("Manager/Buttons/Placement");
  }

  static bool Promote() {
    auto window = ContextOf<ManagerInfoWindowContext>();
    if (!window->Manager.Get() || !window->Manager.Get()->IsLevelUpAvailable.Get()) return false;
    // Promotion takes several calls: show the levels, select an upgradable one, and press the
    // button once no upgradable level is left unselected.
    if (!window->IsLevelInfoActive.Get()) return Finger::Press("ManagerInfo/Info/Levels");
    for (auto& level : window->ManagerLevelInfo.Get()->Cells)
      if (level->IsUpgradable.Get() && !level->IsSelected.Get()) return Finger::PressIn(*level, "Button");
    return Finger::Press("ManagerInfo/Promote");
  }

  static bool OpenThisCafe() {
    auto& cafes = ContextOf<ManagerPlacementListWindowContext>()->Cells;
    // The cells begin with the second cafe, so cafe 1 is cell 0. WantsToSeat has to be asked
    // first: it is false in cafe 0, where the index would be -1.
    return WantsToSeat() && Finger::PressIn(*cafes[SceneControl::CurrentCafeIndex() - 1], "Button");
  }

  static bool OpenFreeDesk() {
    if (!WantsToSeat()) return false;
    for (auto& desk : ContextOf<ManagerPlacementWindowContext>()->Managers)
      if (desk->IsEmpty.Get()) return Finger::PressIn(*desk, "Button");
    return false;
  }

  static bool Choose() {
    auto window = ContextOf<ManagerChooseWindowContext>();
    // A choice already made is confirmed before anything else is picked.
    if (!window->IsSelectedManagerEmpty.Get()) return Finger::Press("ManagerChoose/Confirm");
    return WantsToSeat() && Finger::PressIn(*window->Managers[0], "Button");
  }
};
HABIT(ManagerHabit)

}  // namespace
