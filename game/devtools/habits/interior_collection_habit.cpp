#include "game/data/data_container.h"
#include "game/devtools/habit.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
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

// Spends the tokens of renovations on draws of interiors, one at a time. Each visit ends with the first new piece,
// unless there are plenty of tokens left.
class InteriorDrawHabit : public Habit {
 public:
  InteriorDrawHabit() : Habit(Eagerness::WhenIdle) {
    constexpr int plenty = 100;
    Handle(WindowName::ShopGacha,
           [this] { return (_knownBefore == KnownLooks() || Saved::Resources()->PrestigeToken > plenty) && Draw(); });
  }

  bool PlayAtHome() override {
    return _visits.Try([this] {
      _knownBefore = KnownLooks();
      return HasTokens() && Finger::Press("Home/ShopGachaButton/Button");
    });
  }

 private:
  static size_t KnownLooks() { return Saved::Resources()->SkinDict.size(); }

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
    return Finger::PressIn(*window->GachaShopCells[0], "Buy");
  }

  NowAndThen _visits{std::chrono::hours(4)};
  size_t _knownBefore = 0;
};
HABIT(InteriorDrawHabit)

}  // namespace
