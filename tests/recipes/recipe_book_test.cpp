/*
 * Plays the recipe book through its windows in a LateGame: a recipe is upgraded, found locked,
 * held at its last level, learnt, and upgraded by a simulated player. A test begins with a chosen
 * fame, sets up saved experience and cash, then taps or calls the window contexts and compares the
 * shown text with the save and the balance tables. Experience comes from upgrading towers, and an
 * upgrade needs both that and cash, so most steps take one of the two away to see who refuses. The
 * order of steps matters, as later checks count on the cash and levels left by earlier ones.
 */
#include <gtest/gtest.h>

#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/windows/home/main_window_context.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "game/ui/windows/recipes/recipe_upgrade_window_context.h"
#include "game/ui/windows/recipes/recipe_window_context.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/recipes/cell_of_recipe.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"

namespace {

auto Book() { return ContextOf<RecipeWindowContext>(); }
bool IsMenuShown() { return CameraManager::Instance()->GetCamera(CameraType::Menu)->Object().IsActive(); }

struct RecipeBookTest : testing::Test {
  LateGame Game;

  // Searches the open book again at each call and throws if the recipe has no cell, so the book
  // must be open first.
  static RecipeCellContext& Cell(int recipe) { return CellOfRecipe(Book()->RecipeCells, recipe); }
};

TEST_F(RecipeBookTest, ARecipeIsUpgradedAfterEnoughTowerUpgrades) {
  constexpr int caramelLatte = 20003;
  Game.Begin({.Fame = FameFor(ContentType::RecipeUpgrade)});
  // The row of a level holds the condition and price for leaving it, while its multiplier applies
  // once it is reached. Going from level 1 to 2 thus costs first.Price and brings
  // second.Multiplier.
  auto &first = Tables()->RecipeLevelDict.at(1), &second = Tables()->RecipeLevelDict.at(2);
  Game.OpenApp(AppType::Recipe);
  Game.TapIn(Cell(caramelLatte), "Space");
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::Recipe)) << "it is not known yet";
  EXPECT_EQ(Cell(RecipeId::Latte).Ingredient.Get(), "Espresso + Milk");
  Game.TapIn(Cell(RecipeId::DripCoffee), "Space");
  Game.Expect("RecipeInfo/Title", "Drip coffee");
  EXPECT_FALSE(Game.IsShown("RecipeInfo/Level") || Game.IsShown("RecipeInfo/Contents/Button"));
  Game.Tap("Phone/MainButton");
  Game.TapIn(Cell(RecipeId::Espresso), "Space");
  EXPECT_TRUE(IsMenuShown());
  Game.Tap("RecipeInfo/Contents/Button");
  EXPECT_FALSE(IsMenuShown());
  // Cash comes before the attempt, so that the unmet condition, and not an empty purse, is what
  // refuses the upgrade.
  Item::AddItem(Item(ItemType::Cash, 100));
  auto cash = Cash();
  Game.Tap("RecipeUpgrade/Contents/Button");
  EXPECT_EQ(Cash(), cash) << "the condition is not met";

  Game.Tap("RecipeUpgrade/Conditions/Go");
  Game.Shot("recipe_shortcut");
  ASSERT_TRUE(Canvas::Tap(*OnScreen("TowerUpgradeShortcut/Layout").Child(1)->Find("Go")));
  auto machine = dynamic_cast<MenuTower*>(Tower::GetAnyTower(TowerId::ShotMachine));
  Game.RunUntil([=] { return machine->IsFocused; });
  // Goes beyond the first condition on purpose, because the surplus must count towards the second,
  // which the last check reads.
  machine->LevelUp(first.Condition + 2);
  // Taken after the machine's upgrades but before the recipe's, so that the ratio of the two
  // prices further down shows the recipe's multiplier alone.
  auto price = SimulatedPlayer::Number(machine->CalculateMenuPrice(RecipeId::Espresso));
  Game.RunSeconds(1, 0.1);
  EXPECT_TRUE(NotificationContainerContext::IsActive(BadgeType::Recipe));
  // Leaves one less than the price. With 130 cash and a price of 100, 31 go and 99 stay, which
  // must put the badge out.
  int tooMuch = Cash() - first.Price + 1;
  Item::SubtractItem(Item(ItemType::Cash, tooMuch));
  Game.RunSeconds(0.1);
  EXPECT_FALSE(NotificationContainerContext::IsActive(BadgeType::Recipe)) << "there is too little cash";
  Item::AddItem(Item(ItemType::Cash, tooMuch));
  Game.Tap("FocusMode/Cancel");
  Game.RunUntil([this] { return Game.IsShown("Home/PhoneToast"); });
  Game.Tap("Home/PhoneToast/Button");
  Game.Expect("RecipeInfo/Title", "Espresso");
  Game.Tap("RecipeInfo/Contents/Button");
  Game.Expect("RecipeUpgrade/Rate", fmt::format("100% >> {}%", 100 * second.Multiplier));
  cash = Cash();
  Game.Press("RecipeUpgrade/Contents/Button");
  // Goes past the button and straight to the method, which has to refuse by itself: the cash below
  // may fall by first.Price just once.
  ContextOf<RecipeUpgradeWindowContext>()->UpgradeRecipe();  // a second tap
  Game.Shot("recipe_level_up");
  EXPECT_TRUE(IsMenuShown());
  EXPECT_EQ(Cash(), cash - first.Price);
  EXPECT_NEAR(SimulatedPlayer::Number(machine->CalculateMenuPrice(RecipeId::Espresso)) / price, second.Multiplier,
              0.01);
  Game.Tap("LevelUp/Confirm");
  EXPECT_TRUE(IsMenuShown());
  Game.Expect("RecipeInfo/Level", "Lv.2");
  Game.Tap("RecipeInfo/Contents/Button");
  // Levelling up does not spend experience, so the first condition is subtracted here. A total of
  // 12 with a first condition of 10 shows as 2 towards the second.
  int beyondFirst =
      Saved::Recipes()->RecipeModelDict.Find(RecipeId::Espresso)->GetExp(TowerId::ShotMachine) - first.Condition;
  Game.Expect("RecipeUpgrade/Conditions/Title",
              fmt::format("Coffee machine: upgrade {0}× ({1}/{0})", second.Condition, beyondFirst));
}

TEST_F(RecipeBookTest, ALockedRecipeNamesTheTowerThatUnlocksIt) {
  constexpr int cappuccino = 20004;  // its ingredients are here, but not the tower that unlocks it
  Game.Begin({.Fame = FameFor(ContentType::RecipeUpgrade)});
  Game.OpenApp(AppType::Recipe);
  Game.TapIn(Cell(cappuccino), "Space");
  Game.Shot("recipe_not_taught");
  // Compares just the end of the message, the part that names the tower and its cafe.
  EXPECT_TRUE(OnScreen("SystemMessage/Label").Get<Label>()->Shown().ends_with("Water (Cafe 3)"));
}

TEST_F(RecipeBookTest, NothingIsPaidAfterTheLastLevel) {
  Game.Begin({.Fame = FameFor(ContentType::RecipeUpgrade)});
  // Ample experience here and ample cash below leave the last level as the one reason why nothing
  // is bought.
  Saved::Recipes()->AddRecipeExp(TowerId::ShotMachine, 1000);
  Saved::Recipes()->RecipeModelDict.Find(RecipeId::Espresso)->LevelUpToMaxLevel();
  Item::AddItem(Item(ItemType::Cash, 1000));
  // Uses the row count as a key, which holds while the levels run from 1 without gaps: with five
  // rows the last is at(5).
  auto& last = Tables()->RecipeLevelDict.at(std::ssize(Tables()->RecipeLevelDict));
  auto cash = Cash();
  UINavigation::OpenPhone();
  RecipeInfoWindowContext::Open(RecipeId::Espresso);
  EXPECT_FALSE(ContextOf<RecipeInfoWindowContext>()->HasUpgrade.Get());
  // Opens the upgrade window even though HasUpgrade is false, so that the next call can try to buy
  // there.
  ContextOf<RecipeInfoWindowContext>()->UpgradeRecipe();
  ContextOf<RecipeUpgradeWindowContext>()->UpgradeRecipe();
  // With no next level the text is one percentage, without the "100% >>" that a recipe with a
  // level ahead shows.
  EXPECT_EQ(ContextOf<RecipeUpgradeWindowContext>()->LevelUpPriceAscentRate.Get(),
            fmt::format("{}%", 100 * last.Multiplier));
  EXPECT_EQ(Cash(), cash);
}

TEST_F(RecipeBookTest, TheBookOpensAtARecipeThatCanBeLearnt) {
  constexpr int spongeCake = 20200;
  Game.Begin({.Fame = 200});
  Game.Tap("Home/PhoneButton");
  Saved::Recipes()->AddRecipe(spongeCake);
  Game.TapIn(*ContextOf<MainWindowContext>()->GetAppCellContext(AppType::Recipe), "Button");
  // The recipe to learn must come first. This cell is kept and read again after the tap, to see
  // that its name has changed in place.
  auto cake = Book()->RecipeCells[0];
  ASSERT_EQ(cake->RecipeIndex.Get(), spongeCake);
  EXPECT_TRUE(Game.IsShown("Recipe/Layout/Space/Badge"));
  Game.Shot("recipe_to_learn");
  Game.TapIn(*cake, "Space");
  Game.Tap("LevelUp/Confirm");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Recipe));
  EXPECT_EQ(cake->Name.Get(), "Sponge cake");
  EXPECT_FALSE(Game.IsShown("Recipe/Layout/Space/Badge"));

  Saved::Recipes()->AddRecipe(spongeCake + 1);
  Saved::Recipes()->UnlockRecipe(spongeCake + 1);  // as a story does, while the book is open
  // Gives the open book time to notice the change in the save. Cell then searches again, since the
  // new recipe may have its own place in the list.
  Game.RunSeconds(0.1);
  EXPECT_EQ(Cell(spongeCake + 1).Name.Get(), "Cheesecake");
}

TEST_F(RecipeBookTest, TheSimulatedPlayerUpgradesRecipes) {
  Game.Begin({.Fame = FameFor(ContentType::RecipeUpgrade)});
  Saved::Recipes()->AddRecipeExp(RecipeId::PlainDonut, 10);
  Item::AddItem(Item(ItemType::Cash, 200));
  SimulatedPlayer player(Game, {"RecipeHabit"});
  player.PlayUntil([] { return Saved::Recipes()->GetRecipeLevel(RecipeId::PlainDonut) == 2; });
  player.PlayToHome();
}

}  // namespace
