#include "game/data/data_container.h"
#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"

namespace {

// Looks once a day at the sets of interiors.
class InteriorCollectionHabit : public Habit {
 public:
  bool PlayAtHome() override {
    return _visits.Try([this] { return OpenApp(AppType::Interior); });
  }

 private:
  NowAndThen _visits{std::chrono::hours(24)};
};
HABIT(InteriorCollectionHabit)

// Spends the tokens of a renovation on draws of interiors, ten at once where it can.
class InteriorDrawHabit : public Habit {
 public:
  InteriorDrawHabit() : Habit(Eagerness::WhenIdle) { Handle(WindowName::ShopGacha, Draw); }

  bool PlayAtHome() override { return HasTokens() && Finger::Press("Home/ShopGachaButton/Button"); }

 private:
  static bool HasTokens() {
    return std::ranges::any_of(DataContainer::Instance()->ShopDict | std::views::values, [](auto& product) {
      return product.SubCategory == DataTable::ShopSubCategory::InteriorGacha && Item::HasEnough(*product.PriceItem);
    });
  }

  static bool Draw() {
    if (!HasTokens()) return false;
    auto window = ContextOf<ShopGachaWindowContext>();
    if (window->SelectedCategory.Get() != GachaCategory::InteriorGacha)
      return Finger::Press("ShopGacha/Tabs/Interiors");
    for (auto& cell : std::views::reverse(window->GachaShopCells.All()))
      if (cell->HasEnough.Get()) return Finger::PressIn(*cell, "Buy");
    return false;
  }
};
HABIT(InteriorDrawHabit)

}  // namespace
