#pragma once

#include "game/logic/shop_logic.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/window_context.h"

// A product, wherever it is shown. A tap buys it, or opens its details if it has a large cell or permanent benefits.
class ShopCellContext : public WindowContext {
 public:
  Property<int> ProductIndex;
  Property<bool> IsActive;  // on sale
  Property<bool> IsFreeToday;
  Property<std::string> CellPrefabName;  // the template that shows it

  // What it is.
  Property<std::string> Name, Description;
  Property<Picture> ProductSprite;
  Property<bool> IsManager;  // the picture is a portrait
  Property<Rgba> ProductBackgroundColor, ProductTitleColor, ProductDescriptionColor;
  Collection<ItemCellContext> Rewards;
  Property<bool> IsRetainedAmountDisplayed;  // how many of it the player has
  Property<std::string> RetainedAmountText;
  Property<bool> HasPromotionLabel;
  Property<Rgba> PromotionLabelColor;
  Property<std::string> PromotionLabelName;

  // What it costs.
  Property<std::string> Price, BeforeDiscountedPrice, DiscountedPercentage;
  Property<bool> IsDiscounted;

  // How often, and how long, it can be bought.
  Property<bool> IsSoldOut, IsLimitCountTextActive;
  Property<std::string> LimitCountText, RefillTime, SaleEndTime;

  const DataTable::Shop* ShopData;

  explicit ShopCellContext(const DataTable::Shop& product, bool isRecommendedProduct = false)
      : ShopData(&product), _isRecommendedProduct(isRecommendedProduct) {}
  void Initialize() override { Refresh(); }
  void Dispose() override;

  void SetProductData(const DataTable::Shop& product);
  virtual void Refresh();
  void RefreshPrice();  // an offer may end while the cell is visible
  void RefreshTimes();  // the countdowns
  void RefreshNotification();
  void RemoveNotification();  // the player has seen it

  virtual void OnClick();
  void GetRewards();  // out of the storage

  // The time until the limit resets. None: never, or not before the product is taken out of the storage.
  static std::optional<TimeSpan> TimeUntilRefill(const DataTable::Shop& product);
  static std::string DescribeCoreReward(int coreRewardIndex);
  static void ShowPurchased(const std::vector<Item>& items);

 protected:
  void Buy(BuyOptions options = {}, std::string name = {});  // a second tap while it waits does nothing
  virtual void HandleBuyProductResult(BuyProductResult result);
  void RefreshWithShop();

  void SetLimit(DataTable::ShopResetType period, int left, int limit);
  void AddRewards(const std::vector<Item>& items);  // a cell and a line of the description for each

 private:
  void RefreshLook();
  void RefreshLimit();
  void RefreshRefillTime();
  void RefreshSaleEndTime();
  void RefreshContents();
  Task<> AwaitPurchase(BuyOptions options, std::string name);

  bool _hasInfoDepth = false;  // a tap shows it in detail
  bool _isRecommendedProduct;
  Routine _buying;
};
