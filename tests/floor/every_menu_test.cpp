/*
 * Plays whole cafes through from bare floor to the last menu sold, once for each cafe number given
 * at the end. The plan of a cafe is the list of its build orders, and the test compares what the
 * save calls built with it before and after the renovation. A simulated player does the building
 * by taps. After the game has been left and entered again, CookEverything orders the available
 * menus and watches ingredients, signs and coins for the proof that they were made.
 */
#include <gtest/gtest.h>

#include "game/cafe/towers/menu_tower.h"
#include "game/data/names.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/ui/windows/world/world_map_prestige_context.h"
#include "tests/floor/later_cafe.h"
#include "tests/simulated_player.h"

namespace {

const BigNumber Plenty(1, 12);

// Plays each cafe from empty to fully built, except the first, which adds nothing to the others.
class EveryMenu : public testing::TestWithParam<int> {
 protected:
  const int Cafe = GetParam();

  // The pointers lead into the container's own table, so they hold only as long as that table is
  // not loaded anew.
  std::vector<const DataTable::BuildOrder*> Plan() const {
    std::vector<const DataTable::BuildOrder*> plan;
    for (auto& [index, order] : DataContainer::Instance()->BuildOrderDict)
      if (order.CafeId() == Cafe) plan.push_back(&order);
    return plan;
  }
  static bool IsBuilt(const DataTable::BuildOrder* order) {
    return std::ranges::count(Saved::Towers()->BuildIndexes, order->BuildIndex) > 0;
  }
  auto BuiltTowers() const { return std::ranges::count_if(Plan(), IsBuilt); }

  // The floor grows in a story that needs a renovation, and in some cafes an earlier story.
  void SeeStoryBeforeGrowth() const {
    for (auto& [key, condition] :
         DataContainer::Instance()->StoryUnlockConditionDict.at(DataTable::StoryType::MainStory)) {
      // This names the story that has to come first, and 0 means that there is none. Such a
      // condition is skipped, as are those of other cafes and those that need no renovation.
      int before = condition.After_0;
      if (condition.CafeId != Cafe || condition.ConditionType != DataTable::StoryConditionType::Renovation || !before)
        continue;
      // The story is entered both as unlocked and as watched, as if the player had seen it.
      Saved::Stories()->AddUnlockedMainStoryIndex(before);
      Saved::Stories()->AddWatchedMainStoryIndex(before);
    }
  }

  // Reads the cells of the construction window, not the save, so it tells whether anything is left
  // on offer at the present size of the floor.
  static bool IsAllBuilt() {
    auto window = ContextOf<ConstructWindowContext>();
    for (auto cells : {&window->IngredientCell, &window->MenuCell, &window->MiscCell})
      for (auto& cell : *cells)
        if (!cell->IsAllBuild.Get()) return false;
    return true;
  }

  // Builds everything by taps. Recipes get their highest level, which some towers require.
  void BuildAllOnOffer() {
    constexpr double patience = 15;  // minutes
    SimulatedPlayer player(Game, {"BuildingHabit"});
    // The condition does work as well: whenever it is asked, it raises the recipes known by then
    // to their highest level. Recipes learnt during the building are thus raised too, and the
    // towers that require them come within reach.
    player.PlayUntil(
        [] {
          for (auto& recipe : Saved::Recipes()->RecipeModelDict) recipe.LevelUpToMaxLevel();
          return IsAllBuilt();
        },
        patience);
    player.PlayToHome();
  }

  // Orders every menu that can be made, and watches the machines and their crews until the last one is sold.
  void CookEverything() {
    constexpr int longEnough = 300;  // seconds
    std::set<int> menus;
    // The queues are filled directly, without customers. The menus are also collected in a set,
    // because the queues empty themselves while the machines work.
    for (auto machine : Tower::GetAll<MenuTower>()) {
      machine->MakeOrderQueue = GameLogic::Recipe().CalculateAvailableRecipes(machine->TowerIndex(), Cafe);
      menus.insert(machine->MakeOrderQueue.begin(), machine->MakeOrderQueue.end());
    }
    for (auto order : Plan())
      if (order->UnlockRecipe) EXPECT_TRUE(menus.contains(order->UnlockRecipe)) << order->UnlockRecipe;

    // Starting from nothing, a balance above zero at the end can only come from what was earned
    // meanwhile.
    Saved::CurrentCafe()->ResetCoin();  // with so many, a few more would not show
    std::set<std::pair<int, int>> carried;
    std::set<std::string> signs;
    for (int seconds = 0; seconds < longEnough; seconds++) {
      Game.RunSeconds(1, 0.1);
      // Ingredients and signs change while a machine works, so they are gathered once a second.
      // What was seen at some moment counts at the end, even if it is gone by then.
      for (auto machine : Tower::GetAll<MenuTower>()) {
        for (auto [ingredient, amount] : machine->PutIngredients) carried.emplace(machine->TowerIndex(), ingredient);
        signs.insert(machine->Object().Find("Sign/Menu")->Get<Label>()->Text);
        machine->OnClickInFocusMode();  // makes its crew speak
      }
      for (auto& bubble : ContextOf<InGameWindowContext>()->SpeechBubbles) EXPECT_NE(bubble->Text.Get(), "Squeak!");
    }
    EXPECT_GT(Saved::CurrentCafe()->Coin, BigNumber());
    for (auto machine : Tower::GetAll<MenuTower>()) {
      EXPECT_TRUE(machine->MakeOrderQueue.empty()) << machine->TowerIndex();
      // Each tank that belongs to the machine must have had its ingredient put in at least once,
      // which shows that its crew found the way.
      for (auto tank : IngredientTower::GetIngredientTowersByMenuIndex(machine->TowerIndex()))
        EXPECT_TRUE(carried.contains({machine->TowerIndex(), tank->TowerIndex()})) << tank->TowerIndex();
    }
    for (int menu : menus) {
      auto name = ProductNameOf(menu);
      // The signs show names in capitals. The letter is taken as unsigned char because
      // std::toupper is undefined for negative values.
      std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::toupper(letter); });
      EXPECT_TRUE(signs.contains(name)) << name;
    }
  }

  LateGame Game;
};

TEST_P(EveryMenu, IsLearntCookedCarriedAndSold) {
  constexpr int bakeryGrows = 2200;
  Game.Begin({.Fame = 10000, .UnseenStories = {bakeryGrows}});
  EnterCafe(Game, Cafe);
  Game.Shot(fmt::format("bare_{}", Cafe));
  Saved::CurrentCafe()->AddCoin(Plenty);
  auto all = std::ssize(Plan());
  BuildAllOnOffer();
  // Before the renovation, the window runs out of offers while this many towers of the plan are
  // still missing.
  constexpr int towersOfGrowth = 6;
  EXPECT_EQ(BuiltTowers(), all - towersOfGrowth);

  // This has to come before the renovation, whose story may wait for an earlier one that this
  // shortened game has not shown.
  SeeStoryBeforeGrowth();
  WorldMapPrestigeContext::Renovate(Cafe);
  SimulatedPlayer(Game, {"BuildingHabit"}).PlayUntil([] { return Saved::CurrentCafe()->TerrainStage == 1; });
  Saved::CurrentCafe()->AddCoin(Plenty);
  BuildAllOnOffer();
  EXPECT_EQ(BuiltTowers(), all);
  Game.Shot(fmt::format("grown_{}", Cafe));

  // Coming back shows that the towers on the floor can be rebuilt from what was saved, and the
  // cooking below happens with those.
  Game.ComeBack();
  EXPECT_EQ(Tower::GetAll<Tower>().size(), all);
  CookEverything();
  Game.Shot(fmt::format("cooking_{}", Cafe));
}
INSTANTIATE_TEST_SUITE_P(Cafe, EveryMenu, testing::Values(1, 2, 3, 4));

}  // namespace
