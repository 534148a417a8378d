/*
 * Spends three kinds of tickets, each on its own clock. PlayAtHome tries a mastery first, then
 * coins, then cheese, and opens the matching window. The shortcut window is shared by these uses,
 * and UseTicket finishes them there. _isHurrying tells the mastery window that it was opened for a
 * ticket, so the habit leaves that window alone on other occasions.
 */
#include "game/devtools/habit.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/count_down_time_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/mastery/mastery_upgrade_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "texts/UI.h"

namespace {

// Now and then uses a ticket for coins or cheese, by the plus of that counter, and a time ticket to speed up a mastery.
// When no mastery is being upgraded, time tickets speed up the roastery's bags.
class TicketHabit : public Habit {
 public:
  TicketHabit() : Habit(Eagerness::WhenIdle) {
    // The flag is cleared even if the press fails, so there is one attempt for each time the
    // window is opened from home.
    Handle(WindowName::Mastery, [this] { return std::exchange(_isHurrying, false) && Finger::Press("Mastery/Hurry"); });
    Handle(WindowName::BeanPackaging, [this] {
      // A running mastery keeps the time tickets to itself, and bags get them only when there is
      // no upgrade timer.
      return !MasteryUpgradeContext::UpgradeTimer() && HasAny(Saved::Resources()->TimeSkipTicketDict) &&
             _bags.Try([] { return Finger::Press("BeanPackaging/Skip"); });
    });
    Handle(WindowName::ShortCut, UseTicket);
  }

  bool PlayAtHome() override {
    auto purse = Saved::Resources();
    auto timer = MasteryUpgradeContext::UpgradeTimer();
    // Assigned on every call, which also drops a flag left over from an earlier trip. The timer is
    // checked for null before its time is read.
    _isHurrying = timer && !timer->IsTimeUp() && HasAny(purse->TimeSkipTicketDict) &&
                  _hurries.Try([this] { return OpenApp(AppType::Mastery); });
    if (_isHurrying) return true;
    // This holds back coin and cheese tickets only, as time tickets were dealt with above.
    if (!GameLogic::Content().IsContentUnlocked(ContentType::Skin)) return false;  // tickets will soon be worth more
    return (HasAny(purse->CoinTicketDict) && _coins.Try([] { return PressPlus(ItemType::Coin); })) ||
           (HasAny(purse->MouseCoinTicketDict) && _cheese.Try([] { return PressPlus(ItemType::MouseCoin); }));
  }

 private:
  static bool HasAny(const ResourceDataModel::TicketDict& tickets) {
    // A kind can stay in the dictionary with a count of 0, so the counts matter and not whether it
    // is empty.
    return std::ranges::any_of(tickets, [](auto& kind) { return kind.second > 0; });
  }

  static bool PressPlus(ItemType currency) {
    for (auto& counter : ContextOf<HomeWindowContext>()->ResourceItemCells)
      if (counter->TrackingItemType == currency) return Finger::PressIn(*counter, "Button");
    return false;
  }

  static bool UseTicket() {
    auto sheet = ContextOf<ShortCutWindowContext>();
    // The popup lies over the list, so it is answered before another way is chosen.
    if (sheet->IsMultiCountUsePopupActive.Get()) return Finger::Press("ShortCut/Tickets/Use");
    // The way that uses a ticket is recognised by its button text in the current language.
    for (auto& way : sheet->Cells)
      if (way->ButtonText.Get() == ScriptLocalization::UI_Shortcut_Button::Use()) return Finger::PressIn(*way, "Go");
    return false;
  }

  NowAndThen _hurries{std::chrono::minutes(15)};
  NowAndThen _bags{std::chrono::minutes(15)};
  NowAndThen _coins{std::chrono::hours(4)};
  NowAndThen _cheese{std::chrono::hours(4)};
  bool _isHurrying = false;
};
HABIT(TicketHabit)

}  // namespace
