#pragma once

#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/windows/shop/featured_promotion_context.h"
#include "game/ui/windows/shop/shop_page_contexts.h"

// The shop: a page for each main category except the draws, which have a window of their own.
class ShopWindowContext : public WindowContext {
 public:
  Collection<ShopCategoryContext> MainCategories, SubCategories;
  Collection<ShopScrollWindowContext> ScrollViews;
  Property<ShopCategory> SelectedMainCategory;
  Property<ShopSubCategory> SelectedSubCategory;

  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<std::shared_ptr<::FeaturedPromotionContext>> FeaturedPromotionContext;
  Property<bool> HasStorageProduct;
  Property<bool> IsCashOfferActive;  // a little cash for an ad
  Property<std::string> CashOffer;
  Event<> FeaturedSwipeTrigger, HomeButtonRefreshTrigger;

  // Can be called from anywhere. Closes the phone, and all windows above a shop that is already open.
  static void Open();
  static void Open(ShopCategory category);

  void Initialize() override;
  void Dispose() override;
  void Refresh();

  void SelectMainCategory(ShopCategory category, bool isInitialize = false);
  void SelectSubCategory(ShopSubCategory subCategory);
  void OnClickStorage();
  void OnClickCashOffer();
  void PressEscapeButton();

  // The badges of products stay until the player has left their page.
  void RefreshNotification();
  void RemoveNotification(ShopCategory category);

 private:
  void OnShowing() override;
  void OnHiding() override;
  void OnFocus() override { HomeButtonRefreshTrigger.Raise(); }
  void OnLocalize();
  void OnDailyReset();
  void OnEverySecond();

  void RecreateShopCategories();
  void RecreateSubCategoriesFor(ShopCategory category);
  void RecreateResourceItemCells();
  void RefreshSelection();

  int _secondsToSwipe = 0;
};
