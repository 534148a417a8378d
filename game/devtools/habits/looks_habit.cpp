#include "game/cafe/looks/worker_skin_fitting_room.h"
#include "game/devtools/habit.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/looks/logo_window_context.h"
#include "game/ui/windows/looks/skin_window_context.h"

namespace {

// Goes through the tabs of the skin window twice a day, and gives each object the last skin that it can wear. It enters
// through the fitting room until the home screen has a button for the window.
class DressingHabit : public Habit {
 public:
  DressingHabit() {
    Handle(WindowName::Skin, [this] { return Dress() || TurnToNextTab(); });
  }

  bool PlayAtHome() override {
    _seenTabs.clear();
    return _visits.Try([] { return Finger::Press("Home/InteriorButton/Button") || EnterFittingRoom(); });
  }

 private:
  static bool EnterFittingRoom() {
    auto room = Scenes::FindFirst<WorkerSkinFittingRoom>();
    return room && GameLogic::Content().IsContentUnlocked(ContentType::Skin) && Finger::TapOnFloor(room->Object());
  }

  static bool Dress() {
    std::shared_ptr<SkinWindowCellContext> last;
    for (auto& cell : ContextOf<SkinWindowContext>()->SkinCells)
      if (!cell->IsLocked.Get()) last = cell;
    if (!last || last->IsEquipped.Get()) return false;
    return last->IsSelected.Get() ? Finger::Press("Skin/Equip") : Finger::PressIn(*last, "Button");
  }

  bool TurnToNextTab() {
    bool isNew = _seenTabs.insert(ContextOf<SkinWindowContext>()->TitleText.Get()).second;
    return isNew && Finger::Press("Skin/Next");
  }

  NowAndThen _visits{std::chrono::hours(12)};
  std::set<std::string> _seenTabs;
};
HABIT(DressingHabit)

// Paints the signboard once a day, if that is free.
class SignboardHabit : public Habit {
 public:
  SignboardHabit() {
    Handle(WindowName::Main, [this] { return std::exchange(_isOnTheWay, false) && Finger::Press("Main/Logo"); });
    Handle(WindowName::Logo, Paint);
  }

  bool PlayAtHome() override {
    _isOnTheWay = GameLogic::Content().IsContentUnlocked(ContentType::Logo) &&
                  _visits.Try([] { return Finger::Press("Home/PhoneButton"); });
    return _isOnTheWay;
  }

 private:
  static bool Paint() {
    auto editor = ContextOf<LogoWindowContext>();
    if (!editor->HasFreeChangeLimit.Get() && editor->HasCancel.Get()) return false;
    if (editor->IsChangedLogo.Get()) return Finger::Press("Logo/Contents/Confirm");
    for (auto& cell : editor->BackColorCells)
      if (cell->IsAcquired.Get() && !cell->IsSelected.Get()) return Finger::PressIn(*cell, "Button");
    return false;
  }

  NowAndThen _visits{std::chrono::hours(24)};
  bool _isOnTheWay = false;
};
HABIT(SignboardHabit)

}  // namespace
