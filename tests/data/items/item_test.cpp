/*
 * Checks how an Item adds up, reads its type and stores large amounts.
 */
#include "game/data/items/item.h"

#include <gmock/gmock.h>

using namespace testing;

TEST(Item, AddsUpAmountsOfTheSameTypeAndId) {
  // The sums keep the order of first appearance, and coins with the ids 2 and 1 stay apart.
  std::vector<Item> items = {{ItemType::Gem, 5}, {ItemType::Coin, 1, 2}, {ItemType::Gem, 3}, {ItemType::Coin, 1, 1}};
  EXPECT_THAT(Item::CollapseItemList(items),
              ElementsAre(Item(ItemType::Gem, 8), Item(ItemType::Coin, 1, 2), Item(ItemType::Coin, 1, 1)));
}

TEST(Item, TakesItsTypeByName) {
  EXPECT_EQ(Item("Gem", 2, 1), Item(ItemType::Gem, 2, 1));
  EXPECT_THROW(Item("gems", 2, 1), std::invalid_argument);
}

TEST(Item, KeepsBigNumbers) {
  Item item(ItemType::Coin, BigNumber(1500, 3));
  // The exponent counts thousands: 1500 at 3 is 1.5 at 4.
  EXPECT_EQ(item, Item(ItemType::Coin, 1.5, 4));
  EXPECT_EQ(item.GetBigNumber(), BigNumber(1.5, 4));
}
