/*
 * Decides from the badge and the product table whether the shop deserves a visit, then empties it
 * step by step. Browse handles one thing per call: storage, then a present on the selected page,
 * then a tab that has a present or news. HasPointsFor is the shared rule for spending points, used
 * for the visit, for the cells and for the detail window, so a change to it affects all three.
 */
#include "game/data/data_container.h"
#include "game/devtools/habit.h"
#include "game/logic/game_logic.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/shop/shop_red_dots.h"
#include "game/ui/windows/shop/shop_window_context.h"

namespace {

// Takes the shop's free products each day, spends its points, unpacks stored products, and looks at new ones.
class ShopHabit : public Habit {
 public:
  ShopHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::Shop, Browse);
    Handle(WindowName::ShopDetail, [] {
      auto product = ContextOf<ShopDetailWindowContext>()->Product.Get();
      // Only products bought with points are confirmed here. For others the window is left to
      // return false.
      return product && HasPointsFor(*product->ShopData) && Finger::Press("ShopDetail/Contents/Buy");
    });
    Handle(WindowName::ShopStorage, {"ShopStorage/ReceiveAll"});
  }

  bool PlayAtHome() override {
    return _visit.Try([] { return IsWorthAVisit() && Finger::Press("Home/ShopButton/Button"); });
  }

 private:
  static bool IsWorthAVisit() {
    return NotificationContainerContext::IsActive(BadgeType::Shop) ||
           std::ranges::any_of(DataContainer::Instance()->ShopDict | std::views::values, HasPointsFor);
  }

  static bool HasPointsFor(const DataTable::Shop& product) {
    // The category is checked first, so the price is dereferenced for event products only.
    return product.Category == ShopCategory::Event && Item::HasEnough(*product.PriceItem) && product.GetIsSale() &&
           !GameLogic::Shop().GetIsSoldOut(product.Index);
  }

  static bool HasPresent(ShopCellContext& cell) {
    auto& product = *cell.ShopData;
    // For a product that passes the points rule, the cell has the last word, even if the shop
    // logic does not call it sold out.
    if (HasPointsFor(product)) return !cell.IsSoldOut.Get();  // a skin's cell keeps its own count
    return GameLogic::Shop().IsFreeToday(product.Index);
  }

  static ShopCellContext* PresentOn(ShopScrollWindowContext& page) {
    for (auto& group : page.CategoryGroups)
      for (auto& cell : group->Cells)
        if (HasPresent(*cell)) return cell.get();
    return nullptr;
  }

  static bool HasNews(const ShopScrollWindowContext& page) {
    return std::ranges::any_of(page.CategoryGroups, [](auto& group) {
      return std::ranges::any_of(group->Cells, [](auto& cell) {
        // A lit dot on an inactive cell is no news, since a look at the page would not show it.
        return cell->IsActive.Get() && IsRedDotLit<ShopCellRedDotSO>(cell->ShopData->Index);
      });
    });
  }

  static bool Browse() {
    auto shop = ContextOf<ShopWindowContext>();
    if (shop->HasStorageProduct.Get()) return Finger::Press("Shop/StorageButton");
    // A present on another page is not pressed yet. The loop below selects that page's tab first.
    for (auto& page : shop->ScrollViews)
      if (auto present = PresentOn(*page); present && page->IsSelected.Get()) return Finger::PressIn(*present, "Buy");
    // Tabs and pages are matched by index, so both lists must have the same order, and there must
    // be a page for each tab.
    for (int i = 0; i < shop->MainCategories.Count(); i++) {
      auto tab = shop->MainCategories[i];
      bool isWorthALook = HasNews(*shop->ScrollViews[i]) || PresentOn(*shop->ScrollViews[i]);
      // The selected tab is skipped, or news whose dot stays lit would have it pressed again and
      // again.
      if (isWorthALook && !tab->IsSelected.Get()) return Finger::PressIn(*tab, "Button");
    }
    return false;
  }

  NowAndThen _visit{std::chrono::minutes(20)};
};

HABIT(ShopHabit)

}  // namespace
