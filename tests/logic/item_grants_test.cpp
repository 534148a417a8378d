#include "game/logic/item_grants.h"

#include "game/data/tables/product_id.h"
#include "tests/rule_test.h"

namespace {

struct ItemGrantsTest : RuleTest {};

TEST_F(ItemGrantsTest, WhatThePlayerHasForGoodGivesWayToSomethingElse) {
  constexpr int antlers = 10006, snowflake = 10025, halfAnHour = 30;
  const struct {
    Item Present;
    Action Own;
  } cases[] = {
      {{ItemType::Skin, 1, antlers}, [] { Saved::Resources()->AddSkin(antlers, 1); }},
      {{ItemType::Logo, 1, snowflake}, [] { Saved::Resources()->AddLogo(snowflake); }},
      {{ItemType::BaristaM, 1, halfAnHour}, [] { Saved::Shop()->AddPurchaseCount(ProductId::Barista3); }},
  };
  for (auto& [present, own] : cases) {
    SCOPED_TRACE(EnumName(present.ItemType));
    EXPECT_EQ(WorthOf(present), present);
    own();
    auto worth = WorthOf(present);
    ASSERT_NE(worth.ItemType, present.ItemType);
    EXPECT_GE(worth.Amount, 1);
    EXPECT_FALSE(Item::HasEnough(worth));
    Item::AddItem(present);
    EXPECT_TRUE(Item::HasEnough(worth));
    Item::SubtractItem(worth);
  }
}

}  // namespace
