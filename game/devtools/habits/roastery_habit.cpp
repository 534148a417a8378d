/*
 * Leads the roastery visit from window to window. The home button starts it, and ChooseWork
 * decides at each return to the roastery's own home what comes next: batches first, then the
 * stall, then nothing. TendDrum and SellBag handle the two work windows. _batches is the state
 * that carries over between these calls, and it limits how much is roasted before the visit moves
 * on.
 */
#include "game/devtools/habit.h"
#include "game/logic/game_logic.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/roastery/bean_packaging_window_context.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"
#include "game/ui/windows/roastery/roasting_window_context.h"

namespace {

// Looks in at the roastery now and then: roasts two batches, twice each, sells a bag, and goes back to the cafe.
class RoasteryHabit : public Habit {
 public:
  RoasteryHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::RoastHome, [this] { return ChooseWork(); });
    Handle(WindowName::BeanSelect, {"BeanSelect/StartButton"});
    Handle(WindowName::Roasting, [this] { return TendDrum(); });
    Handle(WindowName::RoastingResult, {"RoastingResult/Anywhere"});
    Handle(WindowName::BeanPackaging, SellBag);
  }

  bool PlayAtHome() override {
    return _visit.Try([] { return Finger::Press("Home/RoasteryButton/Button"); });
  }

 private:
  static constexpr int BatchesPerVisit = 2;
  static constexpr int DaredRoasts = 2;

  bool ChooseWork() {
    auto home = ContextOf<RoastHomeWindowContext>();
    auto status = home->RoasteryStatus.Get();
    // Counts as handled without a press, since no status is known to act on yet.
    if (status == RoastHomeStatus::None) return true;
    if (_batches < BatchesPerVisit && home->RoastingContext.Get()->IsRoastable.Get()) {
      // Work takes two calls: the first switches to the roasting page, and the next, with the
      // status changed, starts the batch.
      if (status != RoastHomeStatus::Roasting) return Finger::Press("RoastHome/RoastingButton");
      _batches++;
      return Finger::Press("RoastHome/StartButton");
    }
    // Reached once two batches have been started or nothing can be roasted.
    if (GameLogic::BeanCard().IsStallWaiting()) {
      if (status != RoastHomeStatus::CoffeeBeanPackaging) return Finger::Press("RoastHome/PackagingButton");
      return Finger::Press("RoastHome/IdleButton") || Finger::Press("RoastHome/DoneButton");
    }
    // Nothing is left to do, so the next visit may roast its full number again.
    _batches = 0;
    return false;
  }

  bool TendDrum() {
    if (Finger::Press("Roasting/SkipButton")) return true;
    if (_regrets.Try([] { return Finger::Press("Roasting/BeforeCard"); })) return true;  // after a batch has burnt
    // Stages 0 and 1 roast further, and from stage 2 on the beans are taken. They are also taken
    // earlier if the roast button cannot be pressed.
    bool isDaring = RoasteryManager::Batch().RoastStage < DaredRoasts;
    return (isDaring && Finger::Press("Roasting/RoastButton")) || Finger::Press("Roasting/GetButton");
  }

  static bool SellBag() {
    if (!GameLogic::BeanCard().IsStallWaiting()) return false;
    // Collecting comes before anything that prepares another bag.
    if (Finger::Press("BeanPackaging/Collect")) return true;
    auto window = ContextOf<BeanPackagingWindowContext>();
    if (window->IsReadyToStart.Get())
      return Finger::Press("BeanPackaging/SelectButton") || Finger::Press("BeanPackaging/Sell");
    // Without a recommendation to press, the first card slot is opened by hand.
    return Finger::Press("BeanPackaging/RecommendButton") || Finger::PressIn(*window->BeanCardSlots[0], "Button");
  }

  NowAndThen _visit{std::chrono::minutes(45)};
  NowAndThen _regrets{std::chrono::hours(24)};
  int _batches = 0;
};
HABIT(RoasteryHabit)

}  // namespace
