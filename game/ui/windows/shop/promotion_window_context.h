#pragma once

#include "game/ui/value_contexts.h"
#include "game/ui/windows/shop/shop_cell_context.h"

// The limited-time offers, shown one at a time.
class PromotionWindowContext : public WindowContext {
 public:
  Collection<ShopCellContext> ShopCells;
  Collection<BoolContext> NavigationDots;
  Property<bool> HasSeveralOffers;
  Event<int> ShopCellIndexTrigger;  // shows the offer at this index

  // The offer that is shown.
  Property<std::shared_ptr<ShopCellContext>> CurrentShopCell;
  Property<std::string> Title, DiscountDescription, PromotionRemainTime;
  Property<bool> IsDiscountPromotion;

  static bool OpenIfUnwatched();  // over the home screen, when an offer is new and the player knows the shop

  void Initialize() override;
  void Dispose() override;

  void PressNextPromotion() { Turn(1); }
  void PressPreviousPromotion() { Turn(-1); }
  void PressGoToShop();
  void PressCancel();

 private:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }
  void OnContentUnlocked(ContentType content);

  void ShowOffers();
  void LeaveEndedOffer();
  void Turn(int step);
  void Refresh(int listIndex);
  void RefreshRemainTime(int shopIndex);

  int _shopCellIndex = 0;
  Routine _clock;
};
