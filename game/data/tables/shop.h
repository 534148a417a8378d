#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(ShopCategory, Package, Currency, Item, Event, Gacha)
ENUM(ShopSubCategory, Pass, Effectiveness, Limited, Gem, DailyGift, VisitManager, Coin, MouseCoin, ManagerGacha,
     AdPoint, ManagerToken, Skin, Season, BeanPackPoint, CoinDiscountTicket, InteriorGacha, InteriorToken)
ENUM(ShopLayoutStyle, Vertical, HorizontalSmall, HorizontalBig, Grid, HardCoded)
ENUM(ShopResetType, None, Daily, Weekly, Monthly, AfterMonth, Season)
ENUM(ShopPromotionLabel, None, Best, Limited, New)

// The ids of a product in the stores of the phones.
struct StoreProduct : Row {
  std::string SKU_ios, SKU_aos;

  bool HasSKU() const { return !SKU_ios.empty() || !SKU_aos.empty(); }
  const std::string& GetSKU() const { return SKU_aos; }
};

struct Shop : StoreProduct {
  int Index = 0;
  bool IsSale = false;
  ItemType PriceType{};
  int PriceAmount = 0;

  ShopCategory Category{};
  ShopSubCategory SubCategory{};
  std::string HiddenCategory;  // "SeasonalEvent" for products of the seasonal event
  int Group = 0;
  ShopLayoutStyle LayoutStyle{};
  std::string CellPrefabName;
  std::string BackgroundColor, TitleTextColor, DescriptionTextColor;

  ShopResetType ResetType{};
  int BuyLimit = 0;  // until the next reset; 0: no limit
  bool IsFeatured = false;
  bool IsHideOnSoldOut = false;
  ShopPromotionLabel PromotionLabel{};
  int RecommendOrder = 0;
  int RecommendCondition = 0;  // unused

  int ShopCoreReward_0 = 0, ShopCoreReward_1 = 0;
  ItemType RewardType_0{}, RewardType_1{}, RewardType_2{}, RewardType_3{}, RewardType_4{};
  int RewardAmount_0 = 0, RewardAmount_1 = 0, RewardAmount_2 = 0, RewardAmount_3 = 0, RewardAmount_4 = 0;
  int RewardIndex_0 = 0, RewardIndex_1 = 0, RewardIndex_2 = 0, RewardIndex_3 = 0, RewardIndex_4 = 0;

  std::optional<::Item> PriceItem;
  std::vector<int> ShopCoreRewards;
  std::vector<::Item> RewardItems;
  int GetKey();

  std::string GetName() const;
  bool GetIsSale() const;           // offered now
  bool IsSaleConditionMet() const;  // the same, but regardless of the date and earlier purchases
  bool HasNotification() const;     // until the player has seen it
  void RemoveNotification() const;
  static inline const Static<Event<>> OnNotificationRemoved;
  bool IsRetainedAmountDisplayable() const;  // the cell shows how many the player has

 private:
  bool IsCategoryOnSale() const;
  bool IsPassOnSale() const;
};

// A product that is cheaper for some hours.
struct ShopPromotion : StoreProduct {
  int Index = 0;  // of the product in `Shop`
  bool AlwaysDiscount = false;
  int PromotionDuration = 0;             // hours; 0: no timed offer
  int DiscountedPercentage = 0;          // only shown
  int BeforeDiscountedProductIndex = 0;  // the product whose price is shown as the old one

  int GetKey() { return Index; }
  bool IsDeleteConditionMet() const;
};

// When a product is sold, in the time zone of `ServerClock::DateTimePstNow`. A chart of the game server.
struct ShopSellByDate : Row {
  int Index = 0;
  std::optional<std::string> SaleStartDate, SaleEndDate;  // yyyyMMddHHmmss

  DateTime SaleStartDateTime, SaleEndDateTime;
  int GetKey();
};

struct ShopDailyGiftReward : Row {
  std::string Key;
  ItemType RewardType{};
  int RewardAmount = 0, RewardIndex = 0;

  ::Item RewardItem;
  std::string GetKey();
};

// The price of skipping a wait of this many minutes, or more.
struct TimeSkipPrice : Row {
  int FromMinute = 0;
  int Gem = 0;

  int GetKey() { return FromMinute; }
};

// A lasting benefit of a product.
struct ShopCoreReward : Row {
  int Index = 0;
  int Param = 0;

  int GetKey() { return Index; }
};
}  // namespace DataTable

// The lasting benefits that the rules refer to, and what `Param` is for each.
namespace CoreRewardId {
constexpr int DutchFactor = 3001;   // of the cold brew, with the cafe's pass
constexpr int DutchMinutes = 3002;  // that the cold brew keeps longer, with the daily gems
}  // namespace CoreRewardId
