#include "game/logic/shop_logic.h"

#include "tests/rule_test.h"

namespace {

struct ShopLogicTest : RuleTest {};

TEST_F(ShopLogicTest, APurchaseTakesItsPriceAndGivesItsGoodsUnlessItIsSoldOutOrTooDear) {
  auto& product = std::ranges::find_if(DataContainer::Instance()->ShopDict, [](auto& entry) {
                    return entry.second.PriceItem && entry.second.BuyLimit == 1;
                  })->second;
  auto& price = *product.PriceItem;
  int deliveries = 0;
  Listener listener;
  listener.Listen(Item::OnItemAdded(product.RewardItems.at(0).ItemType), [&] { deliveries++; });
  auto buy = [&] { return GameLogic::Shop().BuyProduct(product.Index).Get(); };

  ASSERT_FALSE(Item::HasEnough(price));
  EXPECT_EQ(buy(), BuyProductResult::Failed);
  EXPECT_EQ(deliveries, 0);
  Item::AddItem(price);
  EXPECT_EQ(buy(), BuyProductResult::Success);
  EXPECT_EQ(deliveries, 1);
  EXPECT_FALSE(Item::HasEnough(price));
  Item::AddItem(price);
  EXPECT_EQ(buy(), BuyProductResult::Failed);
  EXPECT_EQ(deliveries, 1);
  EXPECT_TRUE(Item::HasEnough(price)) << "nothing is taken for what is sold out";
}

}  // namespace
