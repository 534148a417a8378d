/*
 * Describes how to open the four recipe windows and how to fill a save for them, and hands this to
 * WindowWays. Both objects at the end are built when the program starts, so FameFor must work
 * before a test has booted a game.
 */
#include "game/data/tables/tower.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "game/ui/windows/recipes/tower_upgrade_shortcut_window_context.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

void ListShotMachines(TestGame&) {
  UINavigation::OpenPhone();
  TowerUpgradeShortCutWindowContext::Open(TowerId::ShotMachine, 0);
}

void OpenLatte(TestGame&) {
  PhoneApp::OpenWithPhone(AppType::Recipe);
  RecipeInfoWindowContext::Open(RecipeId::Latte);
}

// The info window has to be open already, as its context is what opens the upgrade window.
void AskToRefineLatte(TestGame& game) {
  OpenLatte(game);
  ContextOf<RecipeInfoWindowContext>()->UpgradeRecipe();
}

// Meets no condition in a little save, some in a beginner's, and all in a huge one.
void Practise(TestGame&, SaveSize size) {
  // A latte counts its espresso and its milk apart. The machine's 12 can meet one of the two, and
  // milk gets experience just in the huge save, so a beginner's latte stays half ready.
  auto recipes = Saved::Recipes();
  recipes->AddRecipeExp(TowerId::ShotMachine, size == SaveSize::Little ? 4 : 12);
  if (size == SaveSize::Huge) recipes->AddRecipeExp(TowerId::Milk, 2000);
}

const UnboundMembers Unbound({
    {"RecipeCellContext", "IsGarnishFoldArrowActive", "no recipe has a topping"},
    {"RecipeWindowContext", "UserLevel", "the phone's frame shows it"},
});

const WindowWays AllWays({
    .Feature = "recipes",
    .Fame = FameFor(ContentType::RecipeUpgrade),
    .Prepare = Practise,
    .Windows =
        {
            {WindowName::Recipe, Ways::InPhone(WindowName::Recipe)},
            {WindowName::RecipeInfo, OpenLatte},
            {WindowName::RecipeUpgrade, AskToRefineLatte},
            {WindowName::TowerUpgradeShortcut, ListShotMachines},
        },
});

}  // namespace
