/*
 * Goes from a request on the home screen to the order window and presses the recipes that a sudden
 * quest or a special order still lacks. IsWanted checks both sources, whichever of them led there.
 * _ordersLeft is refilled at home and counted down in the order window, which limits each visit.
 */
#include "game/devtools/habit.h"
#include "game/foundation/collection_extensions.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/cats/special_order_window_context.h"
#include "game/ui/windows/floor/make_order_window_context.h"

namespace {

// Now and then follows a sudden quest or a cat's special order to its tower, and orders the menus that are needed.
class OrderHabit : public Habit {
 public:
  OrderHabit() {
    Handle(WindowName::SpecialOrder, FollowAnyOrder);
    // Each call counts, even if Order finds nothing. Starting from 3, the fourth call returns
    // false without looking.
    Handle(WindowName::MakeOrder, [this] { return _ordersLeft-- > 0 && Order(); });
  }

  bool PlayAtHome() override {
    _ordersLeft = MostOrders;
    // The shortcut has no pause and goes first; special orders and the card each keep their own.
    return Finger::Press("Home/SuddenQuestButtons/Shortcut") ||
           _specialOrders.Try([] { return Finger::Press("Home/SpecialOrderButton/Button"); }) ||
           _suddenQuests.Try([] { return Finger::Press("Home/SuddenQuestButtons/Card"); });
  }

 private:
  static constexpr int MostOrders = 3;  // in one visit

  static bool FollowAnyOrder() {
    auto& orders = ContextOf<SpecialOrderWindowContext>()->Quests;
    // The count is checked first, so AnyOf is not asked to choose from an empty list.
    return orders.Count() > 0 && Finger::PressIn(*AnyOf(orders.All()), "Go");
  }

  static bool IsWanted(int menu) {
    // A completed quest no longer counts, even if its menu matches.
    auto isAskedSuddenly = [=](auto& quest) { return !quest->IsCompleted && quest->TargetMenuIndex == menu; };
    auto isOrdered = [=](auto& order) { return QuestManager::MissingSpecialOrderMenu(*order.second) == menu; };
    return std::ranges::any_of(Saved::Quests()->SuddenQuestModels, isAskedSuddenly) ||
           std::ranges::any_of(QuestManager::Instance()->SpecialOrderQuests, isOrdered);
  }

  static bool Order() {
    for (auto& recipe : ContextOf<MakeOrderWindowContext>()->OrderRecipes)
      if (IsWanted(recipe->RecipeIndex.Get())) return Finger::PressIn(*recipe, "Button");
    return false;
  }

  NowAndThen _specialOrders{std::chrono::minutes(3)};
  NowAndThen _suddenQuests{std::chrono::minutes(10)};
  int _ordersLeft = MostOrders;
};
HABIT(OrderHabit)

}  // namespace
