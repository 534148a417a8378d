/*
 * Checks how the showcase is filled, upgraded and sold from, and how its synergies raise incomes.
 * Arrange puts menus in through the logic, while Open and PutIn use the window. Synergy tests
 * measure both incomes with an empty showcase first and then compare the ratios with the table
 * rows. The ShowcaseTest cases begin a game before they touch logic, window or scene; those of
 * ShowcaseRules need only the rules.
 */
#include "game/cafe/showcase/showcase.h"

#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/cats/extra_cat.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/showcase/menu.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/showcase_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/ui/windows/showcase/showcase_window_context.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/recipes/cell_of_recipe.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"

namespace {

constexpr int Main = MainShowcaseOf(1);
constexpr int Coffee = 20001, Donut = 20100, Cake = 20200;
constexpr int TowersUpToCakes = 12;
constexpr double Rounding = 0.005;  // small incomes are rounded down to whole coins

ShowcaseLogic& Logic() { return GameLogic::Showcase(); }
auto Window() { return ContextOf<ShowcaseWindowContext>(); }
int Statistic(int id) { return Saved::User()->Statistic(id); }

// Clears the showcase first, so the result depends on the list alone, and an empty list leaves it
// empty. The order of the list matters, as synergies form between neighbours.
void Arrange(const std::vector<int>& menus, int showcase = Main, const BigNumber& price = {}) {
  Logic().SCModel()->ClearMenu(showcase);
  for (int menu : menus) Logic().EnqueueMenu(showcase, menu, price);
}

// The share by which a synergy raises incomes in a showcase of the first level.
double RaiseBy(const DataTable::ShowcaseSynergySkill& synergy) {
  // A synergy of a single menu counts in full, while one of several menus is scaled by the rate of
  // the showcase's level.
  int rate = synergy.MenuIndexes.size() == 1 ? 100 : Tables()->ShowcaseLevelDict.at(1).ExtraProductionRate;
  // For example, a value of 15 at a rate of 50 gives 750, then 7 whole percent after the first
  // division, and 0.07 after the second. Dividing by 100. earlier would keep the lost half
  // percent.
  return synergy.Value * rate / 100 / 100.;  // whole percents
}

// Compares the incomes with these, which were measured without any synergy.
void ExpectRaise(const DataTable::ShowcaseSynergySkill& synergy, double coins, double cheese) {
  // A synergy raises one income and must leave the other alone, so both are compared. With a raise
  // of 0.07 for coins, the ratios should be 1.07 for coins and 1 for cheese.
  bool paysCoins = synergy.Type == SkillType::AddTowerSellPrice;
  EXPECT_NEAR(CoinIncome() / coins, 1 + (paysCoins ? RaiseBy(synergy) : 0), 0.002);
  EXPECT_NEAR(CheeseIncome() / cheese, 1 + (paysCoins ? 0 : RaiseBy(synergy)), 0.002);
}

// Returns the raw picture of the main camera, so two views can be compared value by value.
std::string LookAtCafe() {
  return std::string(CameraManager::Instance()->GetCamera(CameraType::Main)->Shoot(270, 480).Pixels());
}

struct ShowcaseRules : RuleTest {};

struct ShowcaseTest : testing::Test {
  LateGame Game;

  void Open() {
    // The showcase has to be on the screen before its box can be pressed, and the short run lets
    // the camera settle there.
    CameraManager::Instance()->Move({20, 40, -119}, 0);  // as a drag would
    Game.RunSeconds(0.3);
    Game.Shot("showcase_floor");
    Game.Press("Boxes/1000/Touch");
    Game.RunSeconds(1, 0.1);
    ASSERT_TRUE(UINavigation::IsCurrent(WindowName::Showcase));
  }
  static OrderRecipeCellContext& Cell(int recipe) { return CellOfRecipe(Window()->MenuCells, recipe); }
  static void PutIn(int recipe) { Cell(recipe).AddMenuToShowcase(); }
};

TEST_F(ShowcaseTest, CatsAtTheShowcaseAreVisibleFromTheHomeScreen) {
  Game.Begin({.Fame = 10000, .Towers = 99});
  for (int cafe : {1, 2, 3, 4}) {
    SCOPED_TRACE(cafe);
    if (cafe > 1) {
      Saved::Cafes()->PurchaseCafe(cafe);
      SceneControl::ChangeToCafeScene(cafe);
      Game.RunSeconds(1);
      if (Game.IsShown("Confirm/Buttons/Confirm")) Game.Press("Confirm/Buttons/Confirm");  // downloads its bundle
      Game.ReachHome();
      LateGame::AddTowers({});
    }
    ASSERT_EQ(SceneControl::CurrentCafeIndex(), cafe);
    Ref<SceneObject> cat;
    // Besides answering, this refills the showcase at every call and remembers the cat it found
    // for the comparison below. A cat counts once the menu at its side is shown.
    auto isEating = [&] {
      Arrange({Coffee, Donut}, MainShowcaseOf(cafe));  // again and again, as it sells automatically
      for (auto passing : Scenes::FindAll<ExtraCat>())
        if (passing->Object().Find("Menu_Side")->IsActive()) cat = &passing->Object();
      return bool(cat);
    };
    Game.RunUntil(isEating, 1000);
    Game.ReachHome();
    Game.Shot(fmt::format("showcase_guest_{}", cafe));
    ASSERT_TRUE(cat);
    // No game time passes between the two pictures, so hiding the cat is the only thing that can
    // change them.
    auto with = LookAtCafe();
    cat->SetActive(false);
    auto without = LookAtCafe();
    int seen = 0;
    for (size_t i = 0; i < with.size(); i++) seen += with[i] != without[i];
    // This counts differing values of the picture and not whole pixels. A cat that is hidden
    // behind something or out of view would change too few of them.
    EXPECT_GT(seen, 1000);
  }
}

TEST_F(ShowcaseTest, TheShowcaseComesWithItsStoryAndIsFilledByTaps) {
  constexpr int caramelLatte = 20003;
  Game.Begin({.Fame = FameFor(ContentType::Showcase), .UnseenStories = {StoryId::Showcase}});
  double coffee = RaiseBy(Tables()->ShowcaseSynergySkillDict.at(2));
  double coffeeWithDonut = RaiseBy(Tables()->ShowcaseSynergySkillDict.at(5));
  Game.RunUntil([] { return Showcase::Get(Main); });
  Game.ReachHome();
  Game.RunSeconds(1);
  EXPECT_TRUE(Game.IsShown("InGame/News/Dot")) << "its menus are new";
  // Higher towers earn more, so rounding down to whole coins stays within the tolerance.
  for (auto& tower : Saved::Towers()->TowerModelDict) Saved::Towers()->LevelUpTower(tower.Seat, 20);
  // Measured while the showcase is empty. All later ratios in this test refer to it, even those
  // after the restart.
  double income = CoinIncome();
  Open();
  ASSERT_TRUE(Finger::PressIn(Cell(RecipeId::Espresso), "Button"));
  ASSERT_TRUE(Finger::PressIn(Cell(caramelLatte), "Button"));  // there is no caramel yet
  for (int touch = 0; touch < 2; touch++) {                    // the first one scrolls
    ASSERT_TRUE(Finger::PressIn(Cell(Donut), "Button"));
    Game.RunSeconds(0.6);
  }
  Game.Shot("showcase_pair");
  // Three menus were tapped, but the latte cannot be made yet, so two places are taken.
  Game.Expect("Showcase/MenuCount", "2 / 4");
  EXPECT_NEAR(CoinIncome() / income, 1 + coffeeWithDonut, Rounding);
  // The two menus form one pair, and a pair shares a tray.
  EXPECT_EQ(Showcase::Get(Main)->Object().Find("Content/Trays")->ChildCount(), 1);
  Game.Press("Showcase/Synergies");
  Game.Shot("showcase_synergies");
  EXPECT_EQ(Window()->SynergyCells[0]->SynergyCountText.Get(), "1");
  Game.PressBack();
  Game.Press("Showcase/Pages/Info");
  Game.Shot("showcase_levels");
  Game.PressBack();

  // A touch on a place in the scene takes its menu out again, and the income falls back to the
  // raise of the single synergy.
  Game.Press("Boxes/1000/Places/0");
  Game.Expect("Showcase/MenuCount", "1 / 4");
  EXPECT_NEAR(CoinIncome() / income, 1 + coffee, Rounding);
  Game.Press("Showcase/Recommend");
  PutIn(Donut);
  Game.Expect("Showcase/MenuCount", "4 / 4");
  Game.PressBack();
  Game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home));
  EXPECT_FALSE(Game.IsShown("InGame/News/Dot"));

  Game.Restart();
  // The restart proves that the arrangement was saved, and that its trays are built again from the
  // save.
  EXPECT_EQ(Menu::GetAllMenus().size(), 4u);
  // Four menus form two pairs, and each pair adds its own share.
  EXPECT_NEAR(CoinIncome() / income, 1 + 2 * coffeeWithDonut, Rounding);
  // Several cats make it likely that one of them stops at the showcase in the short time allowed.
  for (int cats = 0; cats < 10; cats++) ObjectFactory::CreateExtraCat();
  Game.RunUntil([] { return Statistic(StatId::TreatedCats) > 0; }, 15);
  EXPECT_EQ(Menu::GetAllMenus().size(), 4u) << "a cat takes nothing away";
}

TEST_F(ShowcaseTest, APassingCatEatsACakeInsteadOfDrinkingIt) {
  constexpr int eating = 5;  // the track
  Game.Begin({.Fame = FameFor(ContentType::Showcase)});
  Arrange({Cake});
  for (int cats = 0; cats < 10; cats++) ObjectFactory::CreateExtraCat();
  // The wait is the check: the test gets past it only when some cat plays the eating animation on
  // that track.
  Game.RunUntil([] {
    return std::ranges::any_of(Scenes::FindAll<ExtraCat>(), [](auto cat) {
      return cat->Object().template Get<engine::Skeleton>()->Current(eating) == "Side_Eat";
    });
  });
}

TEST_F(ShowcaseTest, ACafeThatMakesNothingButCoffeeFillsItWithCoffee) {
  Game.Begin({.Fame = FameFor(ContentType::Showcase), .Towers = 3});
  Open();
  Game.Press("Showcase/Recommend");
  Game.Expect("Showcase/MenuCount", "4 / 4");
}

TEST_F(ShowcaseTest, EverySynergyCanBeArrangedAndPaysWhatItsRowSays) {
  Game.Begin({.Fame = 3000, .Towers = TowersUpToCakes});
  for (auto& tower : Saved::Towers()->TowerModelDict) tower.Level = 50;  // less is lost by rounding
  // Both incomes are taken before any menu is put in, as ExpectRaise needs values without a
  // synergy.
  double coins = CoinIncome(), cheese = CheeseIncome();
  Open();
  for (auto& [index, synergy] : DataContainer::Instance()->ShowcaseSynergySkillDict) {
    SCOPED_TRACE(index);
    ASSERT_GT(synergy.CafeIndex, 0) << "the first cafe has no showcase";
    // Only the showcase of cafe 1 is open here. For synergies of later cafes the test checks just
    // that each of their menus can be made there, and leaves their pay aside.
    if (synergy.CafeIndex > 1) {
      auto craftable = GameLogic::Recipe().GetCraftableRecipesByCafe(synergy.CafeIndex);
      for (int category : synergy.MenuIndexes) EXPECT_TRUE(std::ranges::count(craftable, category));
      continue;
    }
    Arrange({});
    for (int category : synergy.MenuIndexes) PutIn(category);
    // The list must hold this synergy and no other, or the measured raise would be a mixture.
    EXPECT_EQ(Logic().GetShowcaseSynergies(Main), std::vector{index});
    ExpectRaise(synergy, coins, cheese);
  }
}

TEST_F(ShowcaseTest, TheSynergiesOfTheThirdCafePayWhatTheirRowsSay) {
  constexpr int cafe = 2;
  Game.Begin({.Fame = 7000});
  Saved::Cafes()->PurchaseCafe(cafe);  // without managers, who raise prices too
  SceneControl::ChangeToCafeScene(cafe);
  Game.Reach("Confirm/Buttons/Confirm");  // downloads its bundle
  Game.RunUntil([] { return SceneControl::CurrentCafeIndex() == cafe; });
  Game.ReachHome();
  Game.AddTowers({.Towers = 17});
  for (auto& tower : Saved::Towers()->TowerModelDict) tower.Level = 50;
  // Read only after the towers have their final levels, since a later change would be mistaken for
  // the work of a synergy.
  double coins = CoinIncome(), cheese = CheeseIncome();

  for (auto& [index, synergy] : DataContainer::Instance()->ShowcaseSynergySkillDict) {
    if (synergy.CafeIndex != cafe) continue;
    SCOPED_TRACE(index);
    // The menus go in through the logic here, as the window of this cafe's showcase is never
    // opened.
    Arrange({synergy.MenuIndexes.begin(), synergy.MenuIndexes.end()}, MainShowcaseOf(cafe));
    EXPECT_EQ(Logic().GetShowcaseSynergies(MainShowcaseOf(cafe)), std::vector{index});
    ExpectRaise(synergy, coins, cheese);
  }
}

TEST_F(ShowcaseRules, NeighboursGroupFromTheLeftWithinTheirRow) {
  constexpr int smoothie = 20300;  // has no synergy
  EnterSecondCafe();
  // Groups hold seat numbers from 0. Coffee, Coffee, Donut gives {0} and {1, 2}, because the first
  // coffee has no partner beside it. With four coffees before Donut and Cake, the coffee on seat 3
  // stays alone: a row has four seats, so the donut on seat 4 is already in the next one.
  struct {
    std::vector<int> Menus;
    std::vector<std::vector<int>> Groups;
  } const cases[] = {
      {{}, {}},
      {{Coffee, Donut, Coffee}, {{0, 1}, {2}}},
      {{Coffee, Coffee, Donut}, {{0}, {1, 2}}},
      {{Coffee, Donut, Coffee, Donut}, {{0, 1}, {2, 3}}},
      {{Coffee, Donut, Coffee, Cake}, {{0, 1, 2, 3}}},
      {{Coffee, Coffee, Coffee, Coffee, Donut, Cake}, {{0}, {1}, {2}, {3}, {4, 5}}},
      {{smoothie, smoothie, Coffee}, {{0}, {1}, {2}}},
  };
  for (auto& [menus, groups] : cases) {
    Arrange(menus);
    // The groups are read from the result of this calculation, so it has to follow each new
    // arrangement.
    Logic().CalculateSynergy();
    EXPECT_EQ(Logic().GetShowcaseSeatIndexesGroupBySynergy(Main), groups);
  }
}

TEST_F(ShowcaseTest, AnUpgradeIsPreviewedFirstAndPaidByTheSecondPress) {
  Game.Begin({.Fame = 3000, .Towers = TowersUpToCakes});
  // What is missing grows as gems are spent, so a later value minus an earlier one is the price
  // paid. Spending 300 raises it by 300.
  auto gems = [] { return Item::NeedItem(Item(ItemType::Gem, 1e6))->Amount; };  // those missing to a million
  Open();
  Game.Press("Showcase/LevelUp");
  // The second press would pay, but without gems it must neither raise the level nor leave the
  // preview open.
  Game.Press("Showcase/LevelUp");
  EXPECT_EQ(Logic().GetShowcaseLevel(Main), 1) << "there are no gems";
  EXPECT_FALSE(Window()->IsLevelUpMode.Get());
  Game.ReachHome();
  Item::AddItem(Item(ItemType::Gem, 1000));
  Open();
  auto before = gems();
  int price = 0;
  // Each row holds the price for leaving its level, so rows 1 to 3 together lead to level 4.
  for (int level : {1, 2, 3}) price += Tables()->ShowcaseLevelDict.at(level).LevelUpGemCost;
  Game.Press("Showcase/LevelUp");
  Game.Shot("showcase_preview");
  Game.Expect("Showcase/Capacity", "8 places");
  // Going back ends the preview, and the capacity returns to that of the level really owned.
  Game.PressBack();
  Game.Expect("Showcase/Capacity", "4 places");
  Game.Press("Showcase/Rate");
  Game.Expect("Tooltip/Lines", "Pairing bonus");
  Game.PressBack();
  Game.RunSeconds(0.3);
  EXPECT_EQ(gems(), before);
  // Six presses make three upgrades, each one previewed and then paid.
  for (int presses = 0; presses < 6; presses++) Game.Press("Showcase/LevelUp");
  EXPECT_FALSE(Game.IsShown("Showcase/LevelUp"));
  // At the highest level the button is gone, so the window is called directly. Neither call may
  // take gems, which the comparison of the price confirms.
  Window()->LevelUp();
  Window()->LevelUp();
  EXPECT_EQ(gems() - before, price);
  EXPECT_EQ(Logic().GetShowcaseLevel(Main), 4);

  Game.Press("Showcase/Recommend");
  Game.Shot("showcase_full");
  EXPECT_TRUE(Logic().IsShowcaseFull(Main));
  EXPECT_GE(Logic().CalculateTotalSkillValues().Coin, 30) << "the recommendation prefers the set, which counts twice";
  EXPECT_GT(Logic().CalculateTotalSkillValues().MouseCoin, 0);
}

TEST_F(ShowcaseTest, TheMarkForNewMenusRisesWithEachShelf) {
  Game.Begin({.Fame = FameFor(ContentType::Showcase)});
  float height = 0;
  // The capacity starts at 0, so level 1 counts as taller and only needs a mark above height 0.
  for (int places = 0; auto& [level, row] : Tables()->ShowcaseLevelDict) {
    if (level > 1) Logic().LevelUpShowcase(Main);
    Game.RunSeconds(0.1);
    // Each exchange stores the new value and returns the old one, so height and capacity are both
    // compared with the level before.
    float before = std::exchange(height, OnScreen("InGame/News").Position().y);
    bool isTaller = row.ShowcaseCapacity > std::exchange(places, row.ShowcaseCapacity);
    // Works in both directions: the mark must rise when the capacity grows and must not rise when
    // a level brings no new places.
    EXPECT_EQ(height > before, isTaller) << "level " << level;
  }
}

TEST_F(ShowcaseTest, ASalePaysByItsType) {
  using enum ShowcaseSellType;
  Game.Begin({.Fame = FameFor(ContentType::Showcase)});
  // Every menu is priced at 100 coins, so the expected coins can be read as percents. In the main
  // showcase an automatic sale pays only the configured share, while the bar pays in full.
  struct {
    int Showcase;
    ShowcaseSellType Type;
    double Coins;
  } const cases[] = {
      {Main, CatPickUp, 0},
      {Main, Auto, Tables()->Config.ShowcaseAutoSellPenalty},  // percent
      {Main, Click, 100},
      {BarShowcaseOf(1), Auto, 100},
  };
  auto cafe = Saved::CurrentCafe();
  for (auto [index, type, coins] : cases) {
    Arrange({Coffee}, index, BigNumber(100, 0));
    double before = SimulatedPlayer::Number(cafe->Coin);
    // The menu is sold twice although only one was put in. A click must bring 100 coins and not
    // 200.
    Showcase::Get(index)->SellMenu(type);
    Showcase::Get(index)->SellMenu(type);
    EXPECT_NEAR(SimulatedPlayer::Number(cafe->Coin) - before, coins, 0.01) << EnumName(type);
  }
  // The cases make eight calls in all, yet the statistic may count a single sale.
  EXPECT_EQ(Statistic(StatId::ShowcaseSales), 1);
}

TEST_F(ShowcaseTest, TheSimulatedPlayerFillsTheShowcase) {
  Game.Begin({.Fame = FameFor(ContentType::Showcase)});
  SimulatedPlayer player(Game, {"ShowcaseHabit"});
  // Gives the player five minutes, the default patience, and throws when the showcase is not full
  // by then.
  player.PlayUntil([] { return Logic().IsShowcaseFull(Main); });
  player.PlayToHome();
}

}  // namespace
