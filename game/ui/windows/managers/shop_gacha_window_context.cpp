/*
 * Sells draws of managers and interiors and lists their chances. Selecting a category rebuilds the
 * product cells and the resource counters. A click on a product buys it with tickets or its own
 * price, and the grant callback makes the draw and reports it. A successful purchase refreshes
 * every product, as the tickets left decide what the others cost. The window with the chances
 * reads the selected category from the shop window, so that one has to be set first.
 */
#include "game/ui/windows/managers/shop_gacha_window_context.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/Shop.h"
#include "texts/UI.h"

FIELDS(ShopGachaCellContext, IsNormalGacha, IsInterior, HasEnough)
FIELDS(ShopGachaWindowContext, SelectedCategory, ResourceItemCells, GachaShopCells, SelectCategoryCommand, OpenShop,
       OnClickStorage, OnClickManagerProbability, PressEscapeButton)
FIELDS(GachaProbabilityWindowContext, TitleText, HasSpecialGacha, NormalCells, SpecialCells, PressEscapeButton)

// ---- a product. Its index says what it draws: 700000 one normal pick, 700101 ten special ones

ShopGachaCellContext::ShopGachaCellContext(const DataTable::Shop& row)
    : ShopCellContext(row),
      IsNormalGacha(row.Index % 1000 < 100),
      IsInterior(row.SubCategory == DataTable::ShopSubCategory::InteriorGacha) {}

std::optional<Item> ShopGachaCellContext::TicketPrice() const {
  // Product 700101 has the remainder 101, which is not below 100, so it takes special tickets. Its
  // last digit is not 0, so it takes ten of them.
  Item tickets(IsNormalGacha.Get() ? ItemType::NormalGachaTicket : ItemType::SpecialGachaTicket, GachaCount());
  // Tickets pay for the whole draw or for nothing: with 9 tickets, a draw of ten falls back to the
  // product's own price.
  return !IsInterior.Get() && Item::HasEnough(tickets) ? std::optional(tickets) : std::nullopt;
}

void ShopGachaCellContext::Refresh() {
  // The base goes first, so that the name and the ticket price set below are the ones that stay.
  ShopCellContext::Refresh();
  Name.Set(WithValue(ScriptLocalization::Shop_Product_Item_Gacha::Button(), GachaCount()));
  auto tickets = TicketPrice();
  if (tickets) Price.Set(tickets->ToWithIconString());
  // A product without a price item counts as affordable.
  HasEnough.Set(tickets || !ShopData->PriceItem || Item::HasEnough(*ShopData->PriceItem));
}

// The price is taken and the draw is made in one step.
void ShopGachaCellContext::OnClick() {
  // The ticket price is worked out again at the click, so it follows the tickets held now and not
  // those at the last refresh. The captured self keeps the cell alive until the callback has run,
  // even if the list is rebuilt meanwhile.
  Buy({.Price = TicketPrice(), .OnGranted = [this, self = shared_from_this()] { Draw(); }});
}

void ShopGachaCellContext::HandleBuyProductResult(BuyProductResult result) {
  if (result == BuyProductResult::Success) ContextOf<ShopGachaWindowContext>()->Refresh();
}

void ShopGachaCellContext::Draw() const {
  if (IsInterior.Get()) {
    RandomPickManager::Instance()->InteriorRandomPick(GachaCount());
    Tell(Deed::BuyInteriorDraws, GachaCount());
  } else {
    RandomPickManager::Instance()->ManagerRandomPick(IsNormalGacha.Get(), GachaCount());
    CloudServicesManager::LogDesignEvent(
        fmt::format("Manager:Gacha:{}:{}", IsNormalGacha.Get() ? "Cash" : "Gem", GachaCount()));
    Tell(Deed::BuyManagerDraws, GachaCount());
  }
}

// ---- the window

void ShopGachaWindowContext::Open(CategoryType category) {
  ContextOf<ShopGachaWindowContext>()->SelectCategory(category);
  UINavigation::Push(WindowName::ShopGacha, {.HidesBefore = true});
}

void ShopGachaWindowContext::OfferFreeDraw() {
  auto window = ContextOf<ShopGachaWindowContext>();
  window->SelectCategory(CategoryType::ManagerGacha);
  // Without products of this category there is no first cell to change.
  if (window->GachaShopCells.Count() == 0) return;
  // Only the shown price and flag change here. Refresh on this cell would work both out again and
  // undo the offer.
  window->GachaShopCells[0]->Price.Set(ScriptLocalization::UI::Free());
  window->GachaShopCells[0]->HasEnough.Set(true);
}

void ShopGachaWindowContext::Dispose() {
  DisposeAll(GachaShopCells);
  DisposeAll(ResourceItemCells);
  WindowContext::Dispose();
}

void ShopGachaWindowContext::SelectCategory(CategoryType category) {
  using enum ItemType;
  SelectedCategory.Set(category);
  DisposeAll(GachaShopCells);
  // Whatever is not the manager category is treated as the interior one, here and for the counters
  // below.
  auto draws = category == CategoryType::ManagerGacha ? DataTable::ShopSubCategory::ManagerGacha
                                                      : DataTable::ShopSubCategory::InteriorGacha;
  // The cells keep the order of the dictionary, and OfferFreeDraw relies on it when it takes the
  // first one.
  for (auto& [index, row] : DataContainer::Instance()->ShopDict)
    if (row.SubCategory == draws) GachaShopCells.Add(Make<ShopGachaCellContext>(row));
  DisposeAll(ResourceItemCells);
  AddCounters(ResourceItemCells, WindowName::ShopGacha,
              category == CategoryType::ManagerGacha ? std::vector{NormalGachaTicket, SpecialGachaTicket, Cash, Gem}
                                                     : std::vector{PrestigeToken});
}

void ShopGachaWindowContext::SelectCategoryCommand(std::string name) {
  // The name arrives as text. An unknown one is logged, and the open category stays as it is.
  if (auto category = ParseEnum<CategoryType>(name))
    SelectCategory(*category);
  else
    Log::Error("Invalid category type: {}", name);
}

// During a story, the free draw must keep its price.
void ShopGachaWindowContext::OnFocus() {
  if (!StoryManager::Instance()->IsPlayingStory() || StoryManager::Instance()->IsStoryPaused()) Refresh();
}

void ShopGachaWindowContext::Refresh() {
  for (auto& cell : GachaShopCells) cell->Refresh();
}

void ShopGachaWindowContext::OpenShop() { UINavigation::Push(WindowName::Shop, {.HidesBefore = true}); }
void ShopGachaWindowContext::OnClickStorage() { UINavigation::Push(WindowName::ShopStorage, {.HidesBefore = true}); }
void ShopGachaWindowContext::OnClickManagerProbability() { UINavigation::Push(WindowName::GachaProbability); }

// ---- the chances

void GachaProbabilityWindowContext::Initialize() {
  Listen(Localization::OnChanged, [this] {
    if (IsWindowVisible()) Refresh();
  });
}

void GachaProbabilityWindowContext::Refresh() {
  auto tables = DataContainer::Instance();
  // Both lists are emptied before the early return below, or the special chances of managers would
  // remain when interiors are shown.
  DisposeAll(NormalCells);
  DisposeAll(SpecialCells);
  HasSpecialGacha.Set(ContextOf<ShopGachaWindowContext>()->SelectedCategory.Get() == GachaCategory::ManagerGacha);
  if (!HasSpecialGacha.Get()) {
    TitleText.Set(ScriptLocalization::Shop_Title::InteriorGacha());
    for (auto& [index, row] : tables->InteriorPercentageDict) NormalCells.Add(Make<ProbabilityCellContext>(row));
    return;
  }
  TitleText.Set(ScriptLocalization::Shop_Title::ManagerGacha());
  for (auto& [index, row] : tables->ManagerPercentageDict) {
    // The number decides whether a manager is listed, while the cell shows the percentage text. A
    // manager with a nonzero number in both columns gets a cell in each list, and one with 0 in
    // both gets none.
    if (row.Normal != 0) NormalCells.Add(Make<ProbabilityCellContext>(row, true));
    if (row.Special != 0) SpecialCells.Add(Make<ProbabilityCellContext>(row, false));
  }
}
