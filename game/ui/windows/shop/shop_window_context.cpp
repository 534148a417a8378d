/*
 * Runs the shop window with its tabs, pages, counters, banner and badges. SelectedMainCategory and
 * SelectedSubCategory hold the choice: the Recreate methods rebuild the lists that depend on it,
 * and RefreshSelection marks the matching tabs and pages. While the window is shown, one routine
 * calls Refresh when offers or incomes change, and another ticks every second for the page times
 * and the banner. The badges of a category are removed when the player switches to another one or
 * the window hides.
 */
#include "game/ui/windows/shop/shop_window_context.h"

#include "game/data/data_container.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/time_manager.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/renew_by_clock.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/shop_storage_window_context.h"
#include "game/ui/windows/shop/temp_shop_window_context.h"

FIELDS(ShopWindowContext, MainCategories, SubCategories, ScrollViews, ResourceItemCells, FeaturedPromotionContext,
       HasStorageProduct, IsCashOfferActive, CashOffer, FeaturedSwipeTrigger, HomeButtonRefreshTrigger, OnClickStorage,
       OnClickCashOffer, PressEscapeButton)

namespace {
constexpr int SecondsPerBanner = 5;

// Products that are on sale for a limited time, and those that are sold out for now.
std::vector<int> OffersOfTheMoment() {
  auto& shop = GameLogic::Shop();
  // Nothing removes duplicates, so a promotion that is also sold by date is in the list twice.
  // That does no harm, because the list is only a snapshot for the clock in OnShowing and is not
  // displayed.
  auto offers = shop.GetShopPromotionIndices();
  for (auto& purchase : Saved::Shop()->PurchaseModelDict)
    if (shop.GetIsSoldOut(purchase.Index)) offers.push_back(purchase.Index);
  for (auto& [product, dates] : shop.ShopSellByDateDict)
    if (shop.IsSellingNowByDate(product)) offers.push_back(product);
  return offers;
}

// The value of income tickets depends on these.
auto IncomesOfTheMoment() { return std::pair(Sales::PerSecond(ItemType::Coin), Sales::PerSecond(ItemType::MouseCoin)); }
}  // namespace

void ShopWindowContext::Open() {
  UINavigation::ClosePhone();
  if (UINavigation::ContainsWindow(WindowName::Shop))
    UINavigation::PopUntil(WindowName::Shop);
  else
    UINavigation::Push(WindowName::Shop);
}

void ShopWindowContext::Open(ShopCategory category) {
  bool wasOpen = UINavigation::ContainsWindow(WindowName::Shop);  // if not, its badges were not seen yet
  Open();
  ContextOf<ShopWindowContext>()->SelectMainCategory(category, !wasOpen);
}

void ShopWindowContext::Initialize() {
  CashOffer.Set("<sprite=Cash> " + TempShopWindowContext::CashForAd().GetAmountString());
  // The leading colons are needed: inside this class the plain name means the property, which
  // hides the type of the same name.
  FeaturedPromotionContext.Set(Make<::FeaturedPromotionContext>());
  RecreateShopCategories();
  RecreateResourceItemCells();
  Listen(Localization::OnChanged, &ShopWindowContext::OnLocalize);
  Listen(TimeManager::Instance()->OnDailyReset, &ShopWindowContext::OnDailyReset);
}

void ShopWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(ScrollViews);
  DisposeAll(MainCategories);
  DisposeAll(SubCategories);
  DisposeAll(ResourceItemCells);
  DisposePart(FeaturedPromotionContext);
}

void ShopWindowContext::OnShowing() {
  RecreateSubCategoriesFor(SelectedMainCategory.Get());  // the page opens at its top
  _secondsToSwipe = SecondsPerBanner;
  // Without this, a showing that follows another with no OnHiding between them would leave two
  // tickers running, and the banner would count down twice as fast.
  StopRoutines();
  RenewByClock(*this, [] { return std::pair(OffersOfTheMoment(), IncomesOfTheMoment()); }, [this] { Refresh(); });
  EverySecond([this] { OnEverySecond(); });
}

void ShopWindowContext::OnHiding() {
  // Closing the window counts as leaving the page, so the badges of the selected category go here
  // as well.
  RemoveNotification(SelectedMainCategory.Get());
  StopRoutines();
}

void ShopWindowContext::OnLocalize() {
  RecreateShopCategories();
  // Passing true keeps the badges, since the player has not left the page by choice. If Package is
  // already selected the call returns early, which is enough because RecreateShopCategories has
  // just rebuilt the sub category tabs too.
  SelectMainCategory(ShopCategory::Package, true);
  if (IsWindowVisible()) Refresh();
}

void ShopWindowContext::OnDailyReset() {
  if (IsWindowVisible()) Refresh();
}

void ShopWindowContext::OnEverySecond() {
  for (auto& page : ScrollViews)
    if (page->IsSelected.Get()) page->RefreshTimes();
  if (!FeaturedPromotionContext.Get()->HasBanner.Get()) return;
  // Starting from 5, five ticks bring the counter to 0 and the sixth swipes. The reset to 5 is
  // followed by the decrement below, so later swipes are five ticks apart. The count stands still
  // while there is no banner.
  if (_secondsToSwipe < 1) {
    _secondsToSwipe = SecondsPerBanner;
    FeaturedSwipeTrigger.Raise();
  }
  _secondsToSwipe--;
}

void ShopWindowContext::Refresh() {
  HasStorageProduct.Set(GameLogic::Shop().HasStorageProduct());
  for (auto& page : ScrollViews) page->Refresh();
  for (auto& tab : SubCategories) tab->Refresh();
  FeaturedPromotionContext.Get()->Refresh();
  RefreshSelection();
  RefreshNotification();
}

// ---- tabs and pages

void ShopWindowContext::RecreateShopCategories() {
  DisposeAll(ScrollViews);
  DisposeAll(MainCategories);
  std::set<ShopCategory> done = {ShopCategory::Gacha};
  for (auto& [index, product] : DataContainer::Instance()->ShopDict) {
    // insert reports false for a category that is already in the set, so each gets one tab and one
    // page, in the order of its first product. Package, Currency, Package gives two tabs. Gacha is
    // in the set from the start and gets none.
    if (!done.insert(product.Category).second) continue;
    MainCategories.Add(Make<ShopCategoryContext>(product.Category));
    ScrollViews.Add(Make<ShopScrollWindowContext>(product.Category));
  }
  // This ends in RefreshSelection, which the new tabs and pages need because they have not been
  // marked yet.
  RecreateSubCategoriesFor(SelectedMainCategory.Get());
}

void ShopWindowContext::RecreateSubCategoriesFor(ShopCategory category) {
  DisposeAll(SubCategories);
  for (auto subCategory : SubCategoriesOf(category))
    SubCategories.Add(Make<ShopCategoryContext>(category, subCategory));
  auto first = std::find_if(SubCategories.begin(), SubCategories.end(), [](auto& tab) { return tab->IsActive.Get(); });
  // These tabs were all made with a sub category, so the dereference has a value to read. If no
  // tab is active, the old selection stays and may match none of the new tabs.
  if (first != SubCategories.end()) SelectedSubCategory.Set(*(*first)->ShopSubCategory);
  RefreshSelection();
}

void ShopWindowContext::RecreateResourceItemCells() {
  using enum ItemType;
  auto types = SelectedMainCategory.Get() == ShopCategory::Event
                   ? std::vector{AdPoint, ManagerToken, BeanPackPoint, InteriorToken}
                   : MainCurrencies;
  DisposeAll(ResourceItemCells);
  AddCounters(ResourceItemCells, WindowName::Shop, types);
}

void ShopWindowContext::RefreshSelection() {
  auto category = SelectedMainCategory.Get();
  for (auto& tab : MainCategories) tab->IsSelected.Set(tab->ShopCategory == category);
  for (auto& page : ScrollViews) page->IsSelected.Set(page->Category == category);
  for (auto& tab : SubCategories) tab->IsSelected.Set(tab->ShopSubCategory == SelectedSubCategory.Get());
  IsCashOfferActive.Set(category == ShopCategory::Currency);
}

void ShopWindowContext::SelectMainCategory(ShopCategory category, bool isInitialize) {
  // Must run before the selection changes, as it needs the category that is being left.
  if (!isInitialize) RemoveNotification(SelectedMainCategory.Get());
  // Gacha has no page here, so selecting it would leave the window with no page selected.
  if (category == SelectedMainCategory.Get() || category == ShopCategory::Gacha) return;
  // The property is set before the two calls below because both read it: one picks the counters by
  // it, the other marks the tabs through RefreshSelection.
  SelectedMainCategory.Set(category);
  RecreateResourceItemCells();
  RecreateSubCategoriesFor(category);
}

void ShopWindowContext::SelectSubCategory(ShopSubCategory subCategory) {
  if (subCategory == SelectedSubCategory.Get()) return;
  SelectedSubCategory.Set(subCategory);
  RefreshSelection();
  for (auto& page : ScrollViews)
    if (page->IsSelected.Get()) page->SelectSubCategory(subCategory);
}

// ---- badges

void ShopWindowContext::RefreshNotification() {
  for (auto& page : ScrollViews) page->RefreshNotification();
  for (auto& tab : MainCategories) tab->RefreshNotification();
  for (auto& tab : SubCategories) tab->RefreshNotification();
}

void ShopWindowContext::RemoveNotification(ShopCategory category) {
  for (auto& page : ScrollViews)
    if (page->Category == category) page->RemoveNotification();
  // Refreshing after the removal lets the pages and tabs show their badges without those just
  // cleared.
  RefreshNotification();
}

// ---- buttons

void ShopWindowContext::OnClickStorage() { ShopStorageWindowContext::Open(); }

void ShopWindowContext::OnClickCashOffer() { UINavigation::Push(WindowName::TempShop); }

void ShopWindowContext::PressEscapeButton() { UINavigation::Pop(); }
