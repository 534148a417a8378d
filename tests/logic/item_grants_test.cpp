#include "game/logic/item_grants.h"

#include "game/data/tables/product_id.h"
#include "game/logic/attendance_logic.h"
#include "game/logic/pass_logic.h"
#include "tests/balance.h"
#include "tests/rule_test.h"

namespace {

struct ItemGrantsTest : RuleTest {};

TEST_F(ItemGrantsTest, WhatThePlayerHasForGoodGivesWayToSomethingElse) {
  constexpr int antlers = 10006, snowflake = 10025, halfAnHour = 30, week = 7;
  const struct {
    Item Present;
    Action Own;
  } cases[] = {
      {{ItemType::Skin, 1, antlers}, [] { Saved::Resources()->AddSkin(antlers, 1); }},
      {{ItemType::Logo, 1, snowflake}, [] { Saved::Resources()->AddLogo(snowflake); }},
      {{ItemType::RemoveAd, 1, week}, [] { Saved::Shop()->AddPurchaseCount(ProductId::Growth3); }},
      {{ItemType::BaristaM, 1, halfAnHour}, [] { Saved::Shop()->AddPurchaseCount(ProductId::Barista3); }},
  };
  for (auto& [present, own] : cases) {
    SCOPED_TRACE(EnumName(present.ItemType));
    EXPECT_EQ(WorthOf(present), present);
    own();
    auto worth = WorthOf(present);
    ASSERT_NE(worth.ItemType, present.ItemType);
    EXPECT_GE(worth.Amount, 1);
    EXPECT_GE(WorthOf({present.ItemType, 2, present.Id}).Amount, 2 * worth.Amount);
    EXPECT_FALSE(Item::HasEnough(worth));
    Item::AddItem(present);
    EXPECT_TRUE(Item::HasEnough(worth));
    Item::SubtractItem(worth);
  }
}

TEST_F(ItemGrantsTest, AClaimTellsOfWhatHasComeInItsPlace) {
  constexpr int cafe = 1;
  auto& package = Tables()->ShopDict.at(ProductId::GetCafePassSpecialPackageShopIndex(cafe)).RewardItems;
  auto look = *std::ranges::find(package, ItemType::Skin, &Item::ItemType);
  Saved::Resources()->AddSkin(look.Id, 1);
  GameLogic::Pass().AddCafePass(cafe);
  auto& levels = Tables()->CafePassDict.at(cafe);
  Item::AddItem({ItemType::CafePassExp, double(levels.at(std::ssize(levels)).CumulativeExp), cafe});
  RewardItemModel stamp(false, {look});
  for (auto& told : {GameLogic::Pass().TakeSpecialPackage(cafe), GameLogic::Attendance().GrantReward(stamp).Items}) {
    EXPECT_EQ(std::ranges::count(told, WorthOf(look)), 1);
    EXPECT_EQ(std::ranges::count(told, look), 0);
  }
}

}  // namespace
