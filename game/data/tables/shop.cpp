/*
 * Prepares the rows of the shop tables and answers what a shop cell needs to know about its
 * product. The key functions run at loading and fill the price, the rewards and the sale dates;
 * `GetName` relies on the rewards being filled. Whether a product has been seen is kept in the
 * preferences, not in the row, which is why a const row can change it.
 */
#include "game/data/tables/shop.h"

#include "game/data/names.h"
#include "game/data/tables/chart_date.h"

namespace DataTable {
// The store ids are listed here for the base struct; the lists of `Shop` and `ShopPromotion` name
// only what they add.
FIELDS(StoreProduct, SKU_ios, SKU_aos)
FIELDS(Shop, Index, IsSale, PriceType, PriceAmount, Category, SubCategory, HiddenCategory, Group, LayoutStyle,
       CellPrefabName, BackgroundColor, TitleTextColor, DescriptionTextColor, ResetType, BuyLimit, IsFeatured,
       IsHideOnSoldOut, PromotionLabel, RecommendOrder, RecommendCondition, ShopCoreReward_0, ShopCoreReward_1,
       RewardType_0, RewardAmount_0, RewardIndex_0, RewardType_1, RewardAmount_1, RewardIndex_1, RewardType_2,
       RewardAmount_2, RewardIndex_2, RewardType_3, RewardAmount_3, RewardIndex_3, RewardType_4, RewardAmount_4,
       RewardIndex_4)
FIELDS(ShopPromotion, Index, AlwaysDiscount, PromotionDuration, DiscountedPercentage, BeforeDiscountedProductIndex)
FIELDS(ShopSellByDate, Index, SaleStartDate, SaleEndDate)
FIELDS(ShopDailyGiftReward, Key, RewardType, RewardAmount, RewardIndex)
FIELDS(ShopCoreReward, Index, Param)
FIELDS(TimeSkipPrice, FromMinute, Gem)

int Shop::GetKey() {
  // Stays empty when there is no price type. A price type with amount 0 still gives an item.
  PriceItem = FilledItem({PriceType, PriceAmount});
  ShopCoreRewards = FilledNumbers({ShopCoreReward_0, ShopCoreReward_1});
  RewardItems = FilledItems({{RewardType_0, RewardAmount_0, RewardIndex_0},
                             {RewardType_1, RewardAmount_1, RewardIndex_1},
                             {RewardType_2, RewardAmount_2, RewardIndex_2},
                             {RewardType_3, RewardAmount_3, RewardIndex_3},
                             {RewardType_4, RewardAmount_4, RewardIndex_4}});
  return Index;
}

std::string Shop::GetName() const {
  std::string name = ShopProductNameOf(Index);
  // A nameless product is called after its reward if it has exactly one. With none or several the
  // name stays empty.
  return name.empty() && RewardItems.size() == 1 ? RewardItems[0].ToLongString(false) : name;
}

bool Shop::IsRetainedAmountDisplayable() const {
  // Both tests must pass: one of these two cells, and a ticket as the first reward column. The
  // other reward columns are not looked at.
  if (CellPrefabName != "ShopSimpleCell" && CellPrefabName != "TicketCell") return false;
  switch (RewardType_0) {
    case ItemType::CoinTicket:
    case ItemType::MouseCoinTicket:
    case ItemType::TimeSkipTicket:
    case ItemType::RoasteryTicket:
    case ItemType::NormalGachaTicket:
    case ItemType::SpecialGachaTicket:
      return true;
    default:
      return false;
  }
}

// One preference for each product: 200100 gives WATCHED_SHOP_PRODUCT_200100. Changing the format
// would make seen products count as new again.
static std::string WatchedKey(int product) { return fmt::format("WATCHED_SHOP_PRODUCT_{}", product); }

bool Shop::HasNotification() const { return Preferences::GetInt(WatchedKey(Index)) == 0; }
void Shop::RemoveNotification() const {
  // Stored before the event is raised, so that a listener asking `HasNotification` already gets
  // the new answer. The event is shared by all products and does not say which one changed.
  Preferences::SetInt(WatchedKey(Index), 1);
  OnNotificationRemoved->Raise();
}

int ShopSellByDate::GetKey() {
  SaleStartDateTime = ParseChartDate(SaleStartDate);
  SaleEndDateTime = ParseChartDate(SaleEndDate);
  return Index;
}

std::string ShopDailyGiftReward::GetKey() {
  // Kept even when the type is None, unlike the rewards of `Shop`.
  RewardItem = Item{RewardType, RewardAmount, RewardIndex};
  return Key;
}
}  // namespace DataTable
