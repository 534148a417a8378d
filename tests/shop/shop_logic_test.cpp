/*
 * Checks the shop's rules straight on the save and the content tables, without pressing anything
 * in a window. Most tests open content first, then change one thing in the save, such as an owned
 * look, a purchase or the date, and ask the shop logic again what is on sale or promoted. Paid
 * goods take a longer way: a payment puts a product into the storage, where it waits until it is
 * received, and another cafe's shop data can hand over its payments too. Days pass through the
 * clock, the daily reset or both, depending on what a rule reads.
 */
#include "game/logic/shop_logic.h"

#include <gmock/gmock.h>

#include "game/data/tables/product_id.h"
#include "game/logic/boxes/paid_cheese_tower_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/time_manager.h"
#include "game/ui/windows/looks/sale_text.h"
#include "game/ui/windows/shop/featured_promotion_context.h"
#include "game/ui/windows/shop/shop_cell_context.h"
#include "tests/balance.h"
#include "tests/rule_test.h"

namespace {

struct ShopLogicTest : RuleTest {
  // Unlocks all features, by fame and stories.
  static void OpenEverything() {
    // The second cafe is entered before the loop, which then covers whatever cafes the save holds.
    // The last of them is the current one when this returns, so tests that need a certain cafe
    // must choose it themselves.
    EnterSecondCafe();
    for (auto& cafe : Saved::Cafes()->CafeModelDict) {
      Saved::Cafes()->SetCurrentCafeIndex(cafe.Index);
      cafe.Fame = 10000;
      // A row with story index 0 names no main story, so it is passed over.
      for (auto& [type, row] : DataContainer::Instance()->ContentUnlockDict)
        if (row.UnlockMainStoryIndex != 0)
          Saved::Stories()->AddWatchedMainStoryIndex(StoryOfLine(row.UnlockMainStoryIndex));
    }
  }
};

TEST_F(ShopLogicTest, APurchaseTakesItsPriceAndGivesItsGoodsUnlessSoldOutOrTooExpensive) {
  // Takes the first product that costs an item and can be bought once, so that the third try below
  // meets the limit. The table must hold one, as the result is used without a check.
  auto& product = std::ranges::find_if(DataContainer::Instance()->ShopDict, [](auto& entry) {
                    return entry.second.PriceItem && entry.second.BuyLimit == 1;
                  })->second;
  auto& price = *product.PriceItem;
  int deliveries = 0;
  Listener listener;
  // Counts arrivals of the type of the first reward, so a failed purchase that still delivers
  // would show up as an extra count.
  listener.Listen(Item::OnItemAdded(product.RewardItems.at(0).ItemType), [&] { deliveries++; });
  auto buy = [&] { return GameLogic::Shop().BuyProduct(product.Index).Get(); };

  ASSERT_FALSE(Item::HasEnough(price));
  EXPECT_EQ(buy(), BuyProductResult::Failed);
  EXPECT_EQ(deliveries, 0);
  Item::AddItem(price);
  EXPECT_EQ(buy(), BuyProductResult::Success);
  EXPECT_EQ(deliveries, 1);
  EXPECT_FALSE(Item::HasEnough(price));
  // The price is handed out again so that the third try can fail only because of the limit of one,
  // and not for lack of means as the first try did.
  Item::AddItem(price);
  EXPECT_EQ(buy(), BuyProductResult::Failed);
  EXPECT_EQ(deliveries, 1);
  EXPECT_TRUE(Item::HasEnough(price)) << "no price is taken for a sold-out product";
}

TEST_F(ShopLogicTest, LooksThatThePlayerOwnsAreNotForSale) {
  OpenEverything();
  Saved::CurrentCafe()->AddPrestigeCount();
  auto& shop = GameLogic::Shop();
  int sold = 0;
  for (auto& [index, product] : DataContainer::Instance()->ShopDict) {
    // A look that is not on sale yet is skipped, as it would pass the check below whether or not
    // owning it makes a difference.
    if (product.RewardType_0 != ItemType::Skin || !shop.GetIsSaleConditionMet(index)) continue;
    sold++;
    Item::AddItem({ItemType::Skin, 1, product.RewardIndex_0});
    EXPECT_FALSE(shop.GetIsSaleConditionMet(index)) << product.GetName();
  }
  // Guards against an empty loop: at least nine looks must have been on sale before they were
  // owned.
  EXPECT_GT(sold, 8);
}

// Signs and looks say where the player can get them.
TEST_F(ShopLogicTest, NothingRefersToTheShopBeforeItIsForSale) {
  std::vector<int> products;
  for (auto& [index, sign] : DataContainer::Instance()->LogoDict)
    if (sign.AcquisitionType == DataTable::LogoAcquisitionType::Shop) products.push_back(sign.AcquisitionTypeParam);
  for (auto& [index, look] : DataContainer::Instance()->SkinDict)
    if (look.AcquisitionType == DataTable::SkinAcquisitionType::Package) products.push_back(look.AcquisitionTypeParam);
  // Runs at three stages: at the start, in the second cafe with more fame, and with everything
  // open. Each product named by a sign or look must then be on sale, unless it belongs to a pass
  // or there is a text that tells what its sale waits for.
  auto check = [&] {
    for (int product : products) {
      bool isPresentOfPass =
          DataContainer::Instance()->ShopDict.at(product).SubCategory == DataTable::ShopSubCategory::Pass;
      if (isPresentOfPass || !WhatSaleWaitsFor(product).empty()) continue;
      EXPECT_TRUE(GameLogic::Shop().GetIsSaleConditionMet(product)) << product;
    }
  };
  check();
  EnterSecondCafe();
  Saved::CurrentCafe()->AddFame(3000);
  check();
  OpenEverything();
  check();
}

TEST_F(ShopLogicTest, AnOfferThatHasRunOutDoesNotComeBackForAMonth) {
  constexpr int sack = ProductId::CoinPromotion;
  OpenEverything();
  auto& shop = GameLogic::Shop();
  // Days add up from call to call, as the clock is never set back. A refused promotion raises no
  // error, so the answer is read from the list of promotions and the sale condition together.
  auto isOfferedAfter = [&](int days) {
    constexpr double day = 24 * 3600;
    Clock::Pass(days * day);
    shop.AddPromotion(sack);
    return shop.IsInPromotion(sack) && shop.GetIsSaleConditionMet(sack);
  };
  // Starting on the 29th puts the first step of two days into the next month, so a rule that only
  // compared the number of the month would fail here.
  SetTime(12, 0, 0, 29);
  EXPECT_TRUE(isOfferedAfter(0));
  // Counted from the first offer, the refusals come after 2 and after 2 + 28 = 30 days. The last
  // call adds 2 more, and after 32 days the offer is accepted.
  for (int days : {2, 28}) {  // the next month, and nearly its end
    EXPECT_FALSE(isOfferedAfter(days)) << days;
    EXPECT_THAT(shop.GetShopPromotionIndices(), testing::IsEmpty());
  }
  EXPECT_TRUE(isOfferedAfter(2));
}

TEST_F(ShopLogicTest, ADailyOfferThatWasBoughtDoesNotReturnTheNextDay) {
  constexpr int pack = ProductId::DailyPack;
  OpenEverything();
  auto& shop = GameLogic::Shop();
  shop.AddPromotion(pack);
  EXPECT_TRUE(shop.IsInPromotion(pack));
  Saved::Shop()->AddPurchaseCount(pack);
  // This has to run while the purchase still counts. Once the limits are renewed below, nothing in
  // the purchase count tells that the pack was bought.
  shop.CheckPromotionDeleteConditionMet();
  SetTime(12, 0, 0, 2);
  Saved::Shop()->RenewPurchaseLimits();
  // With the limit renewed, the refusal below cannot come from a reached buy limit; it has to come
  // from what is remembered about the offer.
  ASSERT_FALSE(shop.IsPurchased(pack));
  shop.AddPromotion(pack);
  EXPECT_FALSE(shop.IsInPromotion(pack));
}

TEST_F(ShopLogicTest, ProductsThatThePlayerCannotUseAreNotForSale) {
  // Looks only at the first reward of a product, so a bundle that holds such goods in a later
  // place is not counted.
  auto onSale = [](std::initializer_list<ItemType> goods) {
    return std::ranges::count_if(DataContainer::Instance()->ShopDict, [&](auto& entry) {
      return std::ranges::count(goods, entry.second.RewardType_0) > 0 && entry.second.IsSaleConditionMet();
    });
  };
  auto forManagersAndPractice = [&] {
    return onSale({ItemType::NormalGachaTicket, ItemType::SpecialGachaTicket, ItemType::TimeSkipTicket});
  };
  auto& shop = GameLogic::Shop();
  EXPECT_EQ(forManagersAndPractice(), 0);
  OpenEverything();
  EXPECT_GT(forManagersAndPractice(), 5);

  Saved::CurrentCafe()->AddPrestigeCount();
  shop.AddPromotion(ProductId::AdditionalParts);
  EXPECT_EQ(onSale({ItemType::PrestigeToken}), 2);
  EXPECT_THAT(shop.GetShopFilteredPromotionIndices(), testing::ElementsAre(ProductId::AdditionalParts));
  // A full stock of tokens ends both sales. The promotion was not removed by the test, so the
  // empty list below shows that the filter leaves out offers the player cannot use.
  Saved::Resources()->AddPrestigeToken(DataContainer::Instance()->Config.PrestigeTokenMaxCount);
  EXPECT_EQ(onSale({ItemType::PrestigeToken}), 0);
  EXPECT_THAT(shop.GetShopFilteredPromotionIndices(), testing::IsEmpty());
}

TEST_F(ShopLogicTest, ThePassOfTheCurrentCafeHasABanner) {
  OpenEverything();
  // All four passes are owned before the first look at the banners. In each cafe the other three
  // passes could therefore wrongly appear, and the exact match would notice it.
  for (int cafe = 1; cafe <= 4; cafe++) {
    Saved::Cafes()->PurchaseCafe(cafe);
    GameLogic::Pass().AddCafePass(cafe);
  }
  for (int cafe = 1; cafe <= 4; cafe++) {
    Saved::Cafes()->SetCurrentCafeIndex(cafe);
    std::vector<int> passes;
    for (int index : FeaturedPromotionContext::Offers())
      if (DataContainer::Instance()->ShopDict.at(index).SubCategory == DataTable::ShopSubCategory::Pass)
        passes.push_back(index);
    EXPECT_THAT(passes, testing::ElementsAre(ProductId::GetCafePassPackageShopIndex(cafe)));
  }
}

// A player who gives up a cafe for another one may have paid for the same product in both, and the store may report a
// payment late.
TEST_F(ShopLogicTest, ASecondParcelTakesNothingFromTheFirst) {
  constexpr int cafe = 3, passExp = ProductId::GetCafePassSupportPackageShopIndex(cafe);
  auto& shop = GameLogic::Shop();
  auto& truck = GameLogic::PaidCheeseTower();
  // Adds up the gems in the posts instead of the player's gems, so they need not be collected and
  // other income does not disturb the sum.
  auto dailyGems = [] {
    int gems = 0;
    for (auto& post : Saved::Posts()->Posts)
      if (post->Id.starts_with(PostDataModel::DailyGemPostId)) gems += post->Rewards[0].RewardAmount;
    return gems;
  };
  // One day takes three steps in this order: the clock moves, the shop's save gets its daily
  // reset, and then the products are brought up to date.
  auto passADay = [&] {
    constexpr double day = 24 * 3600;
    Clock::Pass(day);
    Saved::Shop()->OnDailyReset();
    shop.UpdateProductStatus();
  };
  for (int product : {ProductId::SpecialFacility1, ProductId::DailyGem}) shop.GrantShopProduct(product);
  truck.LevelUpPaidCheeseTower();
  for (int day = 0; day < 10; day++) passADay();

  // Stands for the shop data of the cafe that was given up. Each payment has its own id, made from
  // the product's number.
  ShopDataModel other;
  for (int product : {ProductId::SpecialFacility1, ProductId::DailyGem, passExp})
    other.AddPaidProduct(fmt::format("payment {}", product), product);
  // Taking the gifts twice must not double them. The three payments of the other cafe and the late
  // one make the 4 stored products that are expected below.
  for (int time = 0; time < 2; time++) Saved::Shop()->TakeGiftsFrom(other);
  Saved::Shop()->AddPaidProduct("late payment", ProductId::DailyGem);
  EXPECT_EQ(Saved::Shop()->StorageProducts.size(), 4u);
  EXPECT_TRUE(shop.IsPurchasedAndReceived(ProductId::SpecialFacility1)) << "the truck stays while its parcel waits";
  passADay();
  shop.ReceiveStorageProductsAll();
  passADay();
  for (int product : {ProductId::SpecialFacility1, ProductId::DailyGem}) shop.GrantShopProduct(product);
  // The level was raised once at the start. A parcel or present that set the truck up anew would
  // lose that upgrade.
  EXPECT_EQ(truck.Level(), 2);
  // Forty days outlast the 30 of the last grant. With the 10 + 1 + 1 days before, 52 days pass,
  // yet 4 * 30 = 120 daily portions must arrive, so the products have to pay side by side and not
  // one after another.
  for (int day = 0; day < 40; day++) passADay();
  EXPECT_EQ(dailyGems(), 4 * 30 * Tables()->Config.DailyGemCountForProduct)
      << "two were paid for, and two were presents";

  // The pass comes only now, long after the parcel with its points was received. The points must
  // not have been lost in the meantime.
  GameLogic::Pass().AddCafePass(cafe);
  EXPECT_EQ(Saved::Passes()->CafePassModelDict.Find(cafe)->Exp, Tables()->ShopDict.at(passExp).RewardAmount_0);
}

TEST_F(ShopLogicTest, EachDayBringsAnotherVisitorAndNewAdsForCoinsCheeseAndTime) {
  using Resources = ResourceDataModel;
  // Pointers to members let the same loops set and check all three counters of the resource model.
  std::array watched{&Resources::CoinShortcutAdWatchedCount, &Resources::MouseCoinShortcutAdWatchedCount,
                     &Resources::TimeSkipShortcutAdWatchedCount};
  Saved::Resources()->CalculateOnInitialize();  // makes them listen for the new day
  Saved::Shop()->CalculateOnInitialize();
  // The dereference binds tighter than the member access by pointer, so the model is reached first
  // and the counter is then picked from it. The value 3 makes a reset to 0 visible.
  for (auto count : watched) *Saved::Resources().Get().*count = 3;
  // Starting from 0 lets the assertion below prove that the new day chose a visitor.
  Saved::Shop()->ManagerVisitIndex = 0;
  SetTime(12, 0, 0, 2);
  TimeManager::Instance()->OnDailyReset.Raise();
  for (auto count : watched) EXPECT_EQ(*Saved::Resources().Get().*count, 0);
  int visitor = Saved::Shop()->ManagerVisitIndex;
  ASSERT_NE(visitor, 0);
  // The price must be read before the visitor joins the player's managers, as it is the full price
  // that the halved one is compared with.
  auto price = Saved::Shop()->GetManagerVisitPrice();
  Saved::Managers()->AddManager(visitor, 1);
  EXPECT_EQ(Saved::Shop()->GetManagerVisitPrice().Amount, price.Amount / 2)
      << "a manager that the player has costs half";
}

TEST_F(ShopLogicTest, ProductsUnpackedInAGivenUpCafeAreUnpackedInTheNextOne) {
  constexpr int gems = 400101;
  OpenEverything();
  GameLogic::Shop().AddPromotion(ProductId::Growth3);
  // Five payments go in, with ids that count from 0, so the two for the same gems remain distinct.
  // Removing four products from the storage then marks them as unpacked there, and one parcel of
  // gems is still packed.
  ShopDataModel other;
  for (int product : {ProductId::Growth3, ProductId::Barista1, ProductId::Monthly2, gems, gems})
    other.AddPaidProduct(fmt::format("payment {}", other.PaidProducts.size()), product);
  for (int product : {ProductId::Growth3, ProductId::Barista1, ProductId::Monthly2, gems})
    other.RemoveStorageProduct(product);
  // The second round must add nothing. Afterwards the stored gems are the parcel that was never
  // unpacked, while the unpacked one was paid out at once and is part of the sum below.
  for (int time = 0; time < 2; time++) Saved::Shop()->TakeGiftsFrom(other);
  EXPECT_TRUE(GameLogic::Shop().IsPurchasedAndReceived(ProductId::Growth3));
  EXPECT_FALSE(GameLogic::Shop().IsInPromotion(ProductId::Growth3));
  EXPECT_THAT(Saved::Shop()->StorageProducts,
              testing::UnorderedElementsAre(ProductId::Barista1, ProductId::Monthly2, gems))
      << "products with days, or with a boost of half an hour, wait to be unpacked";
  auto& noMoreAds = Tables()->ShopDict.at(ProductId::Growth3);
  // The exact sum also shows that each gift was paid only once: the gems that come with Growth3,
  // plus those of a single parcel.
  EXPECT_EQ(Saved::Resources()->ChargedGem, noMoreAds.RewardAmount_1 + Tables()->ShopDict.at(gems).RewardAmount_0);
}

TEST_F(ShopLogicTest, APassTakesItsMissingPointsAndTheRestBecomesGems) {
  constexpr int openPass = 1, passToCome = 2, lacking = 100;
  GameLogic::Pass().AddCafePass(openPass);
  // The first cafe has its pass and the second does not yet, but both must treat the points alike.
  for (int cafe : {openPass, passToCome}) {
    SCOPED_TRACE(cafe);
    auto& levels = Tables()->CafePassDict.at(cafe);
    // Levels count from 1, so the number of levels is also the key of the last one, whose
    // cumulative points fill the whole pass. The gems are read anew for each cafe, as the first
    // round has already paid some.
    int all = levels.at(std::ssize(levels)).CumulativeExp, gems = Saved::Resources()->Gem();
    Item::AddItem({ItemType::CafePassExp, double(all - lacking), cafe});
    int parcel = ProductId::GetCafePassSupportPackageShopIndex(cafe);
    Saved::Shop()->AddPaidProduct(fmt::format("payment {}", cafe), parcel);
    GameLogic::Shop().ReceiveStorageProductsAll();
    EXPECT_EQ(Saved::Passes()->GetExp(cafe), all);
    auto& config = Tables()->Config;
    // If a parcel held 500 points, 100 would fill the pass and the other 400 would be exchanged at
    // the configured rate of gems per points.
    EXPECT_EQ(Saved::Resources()->Gem() - gems, (Tables()->ShopDict.at(parcel).RewardAmount_0 - lacking) *
                                                    config.CafePassPurchaseExpGemCost / config.CafePassPurchaseExp);
  }
}

TEST_F(ShopLogicTest, TextsOfLastingBenefitsMatchTheirRules) {
  auto& config = Tables()->Config;
  // The first pair fixes the types for the whole list, so its amount is converted to double and
  // the other entries follow it. The tower's limit is stored in seconds but described in hours,
  // hence the division.
  for (auto [benefit, amount] : {std::pair(1002, double(config.CameraPackMultiplier)),
                                 {1003, config.PaidCheeseTowerMaxSecond / 3600.},
                                 {2001, config.DailyGemCountForProduct},
                                 {CoreRewardId::DutchMinutes, Tables()->ShopCoreRewardDict.at(3002).Param}})
    EXPECT_THAT(ShopCellContext::DescribeCoreReward(benefit), testing::HasSubstr(fmt::format("{:g} ", amount)));
}

}  // namespace
