#pragma once

#include "game/ui/ad_button_context.h"
#include "game/ui/windows/shop/shop_cell_context.h"

// Five presents a day: the first is free, the others cost an ad each.
class DailyGiftShopCellContext : public ShopCellContext {
 public:
  Property<std::shared_ptr<AdButtonContext>> AdButton;
  Property<bool> IsAdButton;
  Event<> OnRefreshProductTrigger;  // the next present is there

  using ShopCellContext::ShopCellContext;
  void Initialize() override;
  void Dispose() override;
  void Refresh() override;
  void OnClick() override;

 private:
  int ClaimsToday() const;
  std::vector<Item> NextPresent() const;  // empty after the last
  Task<> Claim();

  Routine _claiming;
};

// Hours of income. A player who already has such a ticket uses it instead of buying another.
class TicketShopCellContext : public ShopCellContext {
 public:
  Property<std::string> Amount;  // that one ticket brings now
  Property<Rgba> AmountColor;

  using ShopCellContext::ShopCellContext;
  void Refresh() override;
  void OnClick() override;

 private:
  bool IsIncomeTicket() const;
  bool IsForCoins() const { return ShopData->SubCategory == DataTable::ShopSubCategory::Coin; }
  int Hours() const { return ShopData->RewardItems.at(0).Id; }
  bool HasTicket() const;
  Item TicketPrice() const;  // with the discount from skills
  Task<> UseTicket();
};

// A skin. The player can have one copy for each cafe except the first.
class SkinShopCellContext : public ShopCellContext {
 public:
  using ShopCellContext::ShopCellContext;
  void Refresh() override;
  void OnClick() override;
};

// The special package of a cafe's pass: free for players who finish the pass in time, for sale after that.
class CafePassSpecialRewardShopCellContext : public ShopCellContext {
 public:
  Property<std::string> RemainTime;
  Property<bool> HasRemainTime, IsGrantable;
  Event<> OnClaimed;  // for the window of the pass

  CafePassSpecialRewardShopCellContext(const DataTable::Shop& product, int cafeIndex)
      : ShopCellContext(product), _cafeIndex(cafeIndex) {}
  void Refresh() override;
  void RefreshExtraValues();
  void RefreshRemainTime();
  void OnClick() override;

 private:
  int _cafeIndex;
};
