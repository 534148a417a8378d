#pragma once

#include "game/ui/context_control.h"
#include "game/ui/windows/shop/shop_cell_context.h"

ENUM(BuyButtonState, Buy, BuyLimited, WaitForReset, Purchased, IsNotSale)

// A large view of one product, above the pages of the shop, with a few others that the player might like.
class ShopDetailWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<std::shared_ptr<ShopCellContext>> Product;
  Event<> OnProductShown;
  Property<bool> HasPackageTimeline;  // an animated scene replaces its picture
  Property<bool> HasPrice;            // or a note that it waits in the storeroom
  Property<std::string> PurchaseButtonText;
  Property<Rgba> PurchaseButtonColor;
  Property<bool> IsRefundInfoActive;
  Collection<ShopCellContext> RecommendProducts;
  Event<> RecommendScrollSnapResetTrigger;

  static void Open(int shopIndex);  // from anywhere; opens the storeroom if the product waits there

  void Dispose() override;
  void SetProductData(const DataTable::Shop& product);

  void OnClickBuy();
  void OnClickRefundInfo() { IsRefundInfoActive.Set(true); }
  void PressEscapeButton();
  void OnBackRequested() override { PressEscapeButton(); }

 private:
  void OnDequeueing() override;

  Task<> Buy();
  void HandleBuyProductResult(BuyProductResult result, const DataTable::Shop& product);
  void RefreshBuyButtonState();
  void RefreshWaitForResetButtonText();

  void RefreshRecommends();
  std::vector<const DataTable::Shop*> SeenBefore() const;
  std::vector<const DataTable::Shop*> DrawRecommendations() const;

  const DataTable::Shop* _product = nullptr;
  BuyButtonState _state = BuyButtonState::IsNotSale;
  std::vector<const DataTable::Shop*> _watchedProducts;  // the latest first
  Routine _clock, _buying;
};
