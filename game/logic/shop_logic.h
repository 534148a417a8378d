#pragma once

#include "game/data/items/content.h"
#include "game/data/items/item.h"
#include "game/data/tables/shop.h"
#include "game/logic/feature_logic.h"

class PurchaseModel;

// Success: granted at once. IAPSuccess: paid at the store, and waiting in the storage. Failed: also if cancelled.
ENUM(BuyProductResult, Failed, Success, IAPSuccess)

// Replaces the price and the rewards of a product's row, for a purchase without real money.
struct BuyOptions {
  std::optional<Item> Price = {};
  std::optional<std::vector<Item>> Rewards = {};
  Action OnGranted = {};  // grants more, in the same step that takes the price
};

// What the shop sells, its promotions and its storage. Products are identified by their index in the table Shop.
class ShopLogic : public FeatureLogic {
 public:
  // Products have been unpacked. The arguments are their lasting benefits, their items, and whether some items replace
  // things that the player already had.
  static inline const Static<Event<std::vector<int>, std::vector<Item>, bool>> OnUnpacked;

  OrderedMap<int, DataTable::ShopSellByDate> ShopSellByDateDict;  // as last sent by the server

  ShopLogic();

  // ---- what the player has bought. The benefits of a product begin when it is received
  int GetPurchaseCount(int shopIndex);  // as its limit counts them
  bool IsPurchased(int shopIndex) { return GetPurchaseCount(shopIndex) > 0; }
  bool IsPurchasedAndReceived(int shopIndex);
  bool GetIsSoldOut(int shopIndex);
  bool IsWaitingInStorage(int shopIndex);  // a one-time purchase that is not unpacked yet

  // ---- what is for sale
  bool IsOpen();   // the player has unlocked it
  bool IsKnown();  // and has seen its story, or bought something
  bool IsOffered(int shopIndex) { return IsOpen() && !GetIsSoldOut(shopIndex) && GetIsSale(shopIndex); }
  bool IsFreeToday(int shopIndex);  // and not taken yet
  bool HasPresent();                // one of these, or something in the storage
  bool GetIsSale(int shopIndex);
  bool GetIsSaleConditionMet(int shopIndex);
  bool ShopProductHasSellByDate(int shopIndex);
  bool IsSellingNowByDate(int shopIndex);
  TimeSpan GetRemainSellByDate(int shopIndex);  // TimeSpan::max() without a date

  // ---- what it costs now, for cells, pages and the store
  std::string GetLocalizedPrice(int shopIndex);                       // or the storage, if it waits there
  std::string GetUsualPrice(int shopIndex);                           // at the store, without a discount
  const DataTable::ShopPromotion* GetDiscount(int shopIndex);         // null if it has its usual price
  std::string GetStoreProduct(int shopIndex);                         // its id at the store
  static std::string GetStorePrice(const std::string& storeProduct);  // empty if the store does not have it

  // ---- the barista
  bool HasBarista() { return HasPermanentBarista() || HasPeriodBarista(); }
  bool HasPermanentBarista();
  bool HasPeriodBarista();
  int GetPeriodBaristaRemainSecond();
  DateTime GetPeriodBaristaExpireTime();  // never, unless one is hired for a period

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
  void GrantRestOfDailyGems(const PurchaseModel& month);  // except today's

  // ---- buying: takes the price and grants at once, if the player can pay, or asks the store
  Answer<BuyProductResult> BuyProduct(int shopIndex, BuyOptions options = {});

  // ---- the storage for products bought with real money. False if there was nothing to receive
  bool HasStorageProduct();
  std::vector<const DataTable::Shop*> GetStorageProducts();
  bool ReceiveStorageProduct(int shopIndex);
  bool ReceiveStorageProductsAll();
  // Unpacks what the player had unpacked in a save that was given up. Products with time in them, such as days without
  // ads, wait in the storage.
  void UnpackAgain(std::vector<int> shopIndices);
  void GrantShopProduct(int shopIndex);  // as a present

  // ---- the contents of products. Their gems count as bought ones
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

  void GrantRewards(std::vector<int> shopIndices);  // and takes them out of the storage
  std::vector<Item> Unpack(int shopIndex);          // returns what was granted
  void ProcessAdditionalCoreRewardLogic(const std::vector<int>& coreRewards);
  void GrantAdditionalRewardsForProduct(int shopIndex);
};
