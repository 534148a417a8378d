/*
 * Checks when a shop product is announced, when it is offered and how a pack is opened. Product()
 * builds bare rows, so the index and category alone decide the outcome.
 */
#include "tests/rule_test.h"

namespace {

struct ShopTest : RuleTest {
  static DataTable::Shop Product(int index, DataTable::ShopSubCategory category = {}) {
    DataTable::Shop product;
    product.Index = index;
    product.IsSale = true;
    product.SubCategory = category;
    return product;
  }
};

TEST_F(ShopTest, AnnouncesNewProductsOnce) {
  auto product = Product(300000);
  EXPECT_TRUE(product.HasNotification());
  // The notice is remembered by index, so product 300001 below is still new.
  product.RemoveNotification();
  EXPECT_FALSE(product.HasNotification());
  EXPECT_TRUE(Product(300001).HasNotification());
}

TEST_F(ShopTest, OffersWhatSuitsThePlayer) {
  using enum DataTable::ShopSubCategory;
  EXPECT_TRUE(Product(400101, Gem).GetIsSale());
  EXPECT_FALSE(Product(300000, Coin).GetIsSale());  // it pays a share of the income, which is still 0
  EXPECT_FALSE(Product(600000, Gem).GetIsSale());
  EXPECT_FALSE(Product(100000, Pass).GetIsSale());  // there is no pass yet
  EXPECT_TRUE(Product(100003, Pass).GetIsSale());   // does not belong to a pass

  auto closed = Product(400101, Gem);
  // IsSale overrules the rest: the same product was offered above.
  closed.IsSale = false;
  EXPECT_FALSE(closed.GetIsSale());
}

TEST_F(ShopTest, APackThatContainsItselfDoesNotLoopForever) {
  auto& pack = DataContainer::Instance()->ItemPackDict[1];
  // The pack holds one gem and itself. Each opening pays one gem, so a gain of 8 means that the
  // nesting ends after eight openings.
  pack.RewardItems = {{ItemType::Gem, 1}, {ItemType::ItemPack, 1, 1}};
  int gems = Saved::Resources()->Gem();
  Item::AddItem({ItemType::ItemPack, 1, 1});
  EXPECT_EQ(Saved::Resources()->Gem(), gems + 8);
}

}  // namespace
