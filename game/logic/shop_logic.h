#pragma once

#include "game/data/items/content.h"
#include "game/data/items/item.h"
#include "game/data/tables/shop.h"
#include "game/logic/feature_logic.h"

// Success: granted at once. IAPSuccess: paid at the store, it waits in the storage. Failed: also when cancelled.
ENUM(BuyProductResult, Failed, Success, IAPSuccess)

// What a purchase without real money takes and gives in place of what its row says.
struct BuyOptions {
  std::optional<Item> Price = {};
  std::optional<std::vector<Item>> Rewards = {};
  Action OnGranted = {};  // gives more, in the very step that takes the price
};

// What the shop sells, its promotions and its storage. Products are told by their index in the table Shop.
class ShopLogic : public FeatureLogic {
 public:
  // Products have been unpacked: their lasting benefits, their items, and whether some of these have come in the place
  // of what the player has already.
  static inline const Static<Event<std::vector<int>, std::vector<Item>, bool>> OnUnpacked;

  OrderedMap<int, DataTable::ShopSellByDate> ShopSellByDateDict;  // as the server has told it last

  ShopLogic();

  // ---- what the player has bought. What a product switches on asks whether it was received, too
  int GetPurchaseCount(int shopIndex);  // within its limit
  bool IsPurchased(int shopIndex) { return GetPurchaseCount(shopIndex) > 0; }
  bool IsPurchasedAndReceived(int shopIndex);
  bool GetIsSoldOut(int shopIndex);
  bool IsWaitingInStorage(int shopIndex);  // bought for good, and still to be unpacked

  // ---- what is for sale
  bool IsOpen();   // the player has come that far
  bool IsKnown();  // and was told of it, or has been there
  bool IsOffered(int shopIndex) { return IsOpen() && !GetIsSoldOut(shopIndex) && GetIsSale(shopIndex); }
  bool IsFreeToday(int shopIndex);  // and not taken yet
  bool HasPresent();                // one of these, or something in the storage
  bool GetIsSale(int shopIndex);
  bool GetIsSaleConditionMet(int shopIndex);
  bool ShopProductHasSellByDate(int shopIndex);
  bool IsSellingNowByDate(int shopIndex);
  TimeSpan GetRemainSellByDate(int shopIndex);  // the largest span without a date

  // ---- what it costs now. Cells, pages and the store ask here
  std::string GetLocalizedPrice(int shopIndex);                       // or where it waits, once it is bought
  std::string GetUsualPrice(int shopIndex);                           // at the store, without a discount
  const DataTable::ShopPromotion* GetDiscount(int shopIndex);         // none: it costs what it always does
  std::string GetStoreProduct(int shopIndex);                         // what the store is asked for
  static std::string GetStorePrice(const std::string& storeProduct);  // empty for what the store lacks

  // ---- the barista
  bool HasBarista() { return HasPermanentBarista() || HasPeriodBarista(); }
  bool HasPermanentBarista();
  bool HasPeriodBarista();
  int GetPeriodBaristaRemainSecond();
  DateTime GetPeriodBaristaExpireTime();  // never, without one for a period

  // ---- promotions: a product is offered, or cheaper, for some hours
  void AddPromotion(int shopIndex);
  bool IsInPromotion(int shopIndex);
  bool HasPromotion(int shopIndex) { return IsInPromotion(shopIndex); }
  bool IsShopPromotionHideConditionMet(int shopIndex) { return !GetIsSaleConditionMet(shopIndex); }
  std::vector<int> GetShopPromotionIndices();
  std::vector<int> GetShopFilteredPromotionIndices();
  std::vector<int> GetFilteredAndUnwatchedPromotionIndices();
  int GetShopPromotionRemainTime();  // seconds, of the longest one
  int GetShopPromotionRemainTime(int shopIndex);
  void CheckPromotionDeleteConditionMet();
  void OnContentUnlocked(ContentType content);

  // ---- the subscription that sends gems every day
  void UpdateProductStatus();
  void GrantDailyGem(int dayNum, int days = 1);
  void GrantRestOfDailyGems(DateTime unpacked);  // of a month that was unpacked then, but for today's

  // ---- buying: takes and grants at once, unless too little is there, or asks the store
  Answer<BuyProductResult> BuyProduct(int shopIndex, BuyOptions options = {});

  // ---- the storage, where what was bought with real money waits. False: there was nothing to receive
  bool HasStorageProduct();
  std::vector<const DataTable::Shop*> GetStorageProducts();
  bool ReceiveStorageProduct(int shopIndex);
  bool ReceiveStorageProductsAll();
  // What the player had unpacked in a cafe that was given up for this one. What holds days waits until they are wanted.
  void UnpackAgain(std::vector<int> shopIndices);
  void GrantShopProduct(int shopIndex);  // as a present

  // ---- what products hold. Their gems count as bought ones
  std::vector<Item> GetRewardItemsOfShopData(int shopIndex);
  std::vector<Item> GetFlattenedRewardItemsOfShopProduct(int shopIndex);
  std::vector<Item> GetFlattenedRewardItemsOfShopProduct(const std::vector<int>& shopIndices);
  std::vector<Item> FlattenIfShopProductIncluded(std::vector<Item> items);
  static void SetGemAsCharged(std::vector<Item>& items);

 private:
  void ReadCalendar();
  void OnDailyReset() { UpdateProductStatus(); }

  Task<BuyProductResult> Buy(int shopIndex, BuyOptions options);
  Task<BuyProductResult> BuyAtStore(int shopIndex);
  void BuySuccessPostProcess(const DataTable::Shop& product, const BuyOptions& options);

  void GrantRewards(std::vector<int> shopIndices);  // they leave the storage
  std::vector<Item> Unpack(int shopIndex);          // what has come
  void ProcessAdditionalCoreRewardLogic(const std::vector<int>& coreRewards);
  void GrantAdditionalRewardsForProduct(int shopIndex);
};
