/*
 * Checks the rates and prices that Sales reports against what the game really pays. The fixture
 * enters the second cafe, adds the recipes and raises recipe and tower levels, so that there is
 * income to compare. The tests then change one influence after another, such as a level, a
 * renovation, a showcase or a buff, and compare the rate before and after.
 */
#include "game/logic/floor/sales.h"

#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/progression/skill_manager.h"
#include "tests/rule_test.h"

namespace {

// The exponent counts groups of three digits: mantissa 2.5 with exponent 2 becomes 2.5 * 1000 *
// 1000 = 2,500,000.
double Number(const BigNumber& amount) { return amount.Mantissa * std::pow(1000, amount.Exponent); }

struct SalesTest : RuleTest {
  SalesTest() {
    constexpr int refined = 5, grown = 60;
    EnterSecondCafe();
    for (auto& recipe : DataContainer::Instance()->RecipeDict) Saved::Recipes()->AddRecipe(recipe.first);
    for (auto& recipe : Saved::Recipes()->RecipeModelDict)
      if (recipe.HasLevel()) recipe.Level = refined;
    for (auto& tower : Saved::Towers()->TowerModelDict) tower.SetLevel(grown);
  }
  static double Income(ItemType currency = ItemType::Coin) { return Number(Sales::PerSecond(currency)); }
};

TEST_F(SalesTest, APanelPromisesWhatItsNextLevelsBring) {
  ASSERT_GT(Income(), Number(GameLogic::Cafe().YieldPerSecond(ItemType::Coin)) * 1.2) << "recipes pay, too";
  double sum = 0;
  for (auto& tower : Saved::Towers()->TowerModelDict) {
    auto currency = KindOfTower(tower.TowerIndex) == DataTable::TowerType::Rest ? ItemType::MouseCoin : ItemType::Coin;
    double before = Income(currency), share = Number(Sales::PerSecondOf(tower, tower.Level));
    // The promise is worked out while the tower still has its old level; afterwards the level is
    // really raised and the change in the total must match it.
    double promised = Number(Sales::PerSecondOf(tower, tower.Level + 10)) - share;
    if (currency == ItemType::Coin) sum += share;
    tower.AddLevel(10);
    EXPECT_NEAR(Income(currency) - before, promised, before * 1e-5) << tower.TowerIndex;
    // Taking the levels back gives the next tower the same starting point and keeps the sum of
    // shares comparable with the total after the loop.
    tower.AddLevel(-10);
  }
  EXPECT_NEAR(sum / Income(), 1, 1e-5);
}

TEST_F(SalesTest, ACafeEarnsTheSameWhereverThePlayerIs) {
  constexpr int cafe = 1, next = 2, aMinute = 60;
  auto renovate = [](int index, int times) {
    while (times-- > 0) Saved::Cafes()->CafeModelDict.Find(index)->AddPrestigeCount();
  };
  auto fillShowcase = [](int index, std::initializer_list<int> menus) {
    for (int menu : menus) GameLogic::Showcase().EnqueueMenu(MainShowcaseOf(index), menu, {});
    GameLogic::Showcase().CalculateSynergy();
  };
  auto incomes = [] {
    return std::vector{Number(Sales::PerSecond(ItemType::Coin, cafe)),
                       Number(Sales::PerSecond(ItemType::MouseCoin, cafe))};
  };
  SkillManager::Instance()->Initialize();
  auto bare = incomes();
  renovate(cafe, 1);
  fillShowcase(cafe, {20000, 20100, 20200});
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, aMinute);
  auto earned = incomes();
  EXPECT_GT(earned[0], bare[0] * 2);
  EXPECT_GT(earned[1], bare[1]);

  Saved::Cafes()->PurchaseCafe(next);
  Saved::Cafes()->SetCurrentCafeIndex(next);
  // The comparison is exact, since neither entering another cafe nor, below, renovating it and
  // filling its showcase may touch the rate of the first one.
  EXPECT_EQ(incomes(), earned);
  renovate(next, 3);
  fillShowcase(next, {20100});
  EXPECT_EQ(incomes(), earned);
}

TEST_F(SalesTest, IncomeTicketsPayTheRateOnTheCounter) {
  auto cafe = Saved::CurrentCafe();
  // The purse is a pointer to a member, which lets one loop read either balance of the same cafe.
  for (auto [ticket, currency, purse] : {std::tuple(ItemType::CoinTicket, ItemType::Coin, &CafeModel::Coin),
                                         {ItemType::MouseCoinTicket, ItemType::MouseCoin, &CafeModel::MouseCoin}}) {
    double before = Number((*cafe).*purse);
    Item::AddItem({ticket, 2, 3});
    Item::SubtractItem({ticket, 2, 3});
    // The expected payout is 6 * 3600 = 21,600 seconds at the present rate. Dividing by it makes
    // the tolerance relative, so it suits both currencies.
    EXPECT_NEAR((Number((*cafe).*purse) - before) / (Income(currency) * 6 * 3600), 1, 1e-4) << EnumName(ticket);
  }
}

TEST_F(SalesTest, QuickServiceAtTheBarEarnsATip) {
  auto& config = DataContainer::Instance()->BrewingConfig;
  auto price = Sales::PriceOfCoffee(1);
  ASSERT_TRUE(price.HasValue());
  // The limits belong to the slower grade: at 0 seconds the tip is perfect, at exactly
  // ResultPerfectSecond it is merely good, and at exactly ResultGoodSecond there is none.
  EXPECT_EQ(Sales::TipForCoffee(1, 0), price * config.ResultPerfectMultiply);
  EXPECT_EQ(Sales::TipForCoffee(1, config.ResultPerfectSecond), price * config.ResultGoodMultiply);
  EXPECT_FALSE(Sales::TipForCoffee(1, config.ResultGoodSecond).HasValue());
  Saved::Masteries()->UnlockMastery(MasteryId::HandDrip);
  Saved::Masteries()->MasteryModelDict.Find(MasteryId::HandDrip)->Level = 2;
  EXPECT_GT(Sales::PriceOfCoffee(1), price) << "the mastery raises the price";
  // The price is read again so that the last comparison measures the buff alone and not the
  // mastery with it.
  price = Sales::PriceOfCoffee(1);
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, 60);
  EXPECT_GT(Sales::PriceOfCoffee(1), price) << "and so does the band";
}

}  // namespace
