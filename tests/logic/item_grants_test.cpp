/*
 * Covers rewards made of things a player can own only so often: what is owned already gives way to
 * something else, and only the surplus copies do. WorthOf foretells the outcome, and the first two
 * tests hold it against the balance after Item::AddItem, so that forecast and grant cannot drift
 * apart. The last test follows the same rule through claims from the pass and from attendance.
 */
#include "game/logic/item_grants.h"

#include "game/data/tables/product_id.h"
#include "game/logic/attendance_logic.h"
#include "game/logic/pass_logic.h"
#include "tests/balance.h"
#include "tests/rule_test.h"

namespace {

struct ItemGrantsTest : RuleTest {};

TEST_F(ItemGrantsTest, PermanentItemsThatThePlayerHasAreReplaced) {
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
    // Getting the same single item back means that nothing is replaced while the player lacks it.
    EXPECT_EQ(WorthOf({present}), std::vector{present});
    own();
    auto worth = WorthOf({present}).at(0);
    ASSERT_NE(worth.ItemType, present.ItemType);
    EXPECT_GE(worth.Amount, 1);
    EXPECT_GE(WorthOf({{present.ItemType, 2, present.Id}}).at(0).Amount, 2 * worth.Amount);
    // The balance has to be short of the worth first, or the check after the grant would prove
    // nothing.
    EXPECT_FALSE(Item::HasEnough(worth));
    Item::AddItem(present);
    EXPECT_TRUE(Item::HasEnough(worth));
    // Taken back so that a later case paid in the same kind of item starts short of it, too.
    Item::SubtractItem(worth);
  }
}

// For example, when two letters with the same reward are claimed together.
TEST_F(ItemGrantsTest, OnlyMissingCopiesAreKept) {
  constexpr int antlers = 10006, snowflake = 10025, turbo = 12000;
  for (auto [type, id, missing] : {std::tuple(ItemType::Skin, antlers, 1),
                                   {ItemType::Logo, snowflake, 1},
                                   {ItemType::Manager, turbo, Saved::Managers()->CardsMissing(turbo)}}) {
    SCOPED_TRACE(EnumName(type));
    // With one skin missing, three are offered: one stays a skin and the other two become the
    // second entry.
    auto worth = WorthOf({{type, missing + 2., id}});
    ASSERT_EQ(worth.size(), 2);
    EXPECT_EQ(worth[0], Item(type, missing, id));
    Item::AddItem({type, missing + 2., id});
    EXPECT_TRUE(Item::HasEnough(worth[1]));
    EXPECT_EQ(WorthOf({{type, 2, id}}), std::vector{worth[1]}) << "the next two are replaced as well";
    Item::SubtractItem(worth[1]);
  }
}

TEST_F(ItemGrantsTest, AClaimReportsTheReplacement) {
  constexpr int cafe = 1;
  auto& package = Tables()->ShopDict.at(ProductId::GetCafePassSpecialPackageShopIndex(cafe)).RewardItems;
  auto look = *std::ranges::find(package, ItemType::Skin, &Item::ItemType);
  Saved::Resources()->AddSkin(look.Id, 1);
  GameLogic::Pass().AddCafePass(cafe);
  auto& levels = Tables()->CafePassDict.at(cafe);
  // Levels are keyed so that their number is also the key of the last one; its cumulative
  // experience is enough for the whole pass.
  Item::AddItem({ItemType::CafePassExp, double(levels.at(std::ssize(levels)).CumulativeExp), cafe});
  RewardItemModel stamp(false, {look});
  // Both claims are made while the list is built, before the first check runs, and the look is
  // owned by then.
  for (auto& told : {GameLogic::Pass().TakeSpecialPackage(cafe), GameLogic::Attendance().GrantReward(stamp).Items}) {
    EXPECT_EQ(std::ranges::count(told, WorthOf({look}).at(0)), 1);
    EXPECT_EQ(std::ranges::count(told, look), 0);
  }
}

}  // namespace
