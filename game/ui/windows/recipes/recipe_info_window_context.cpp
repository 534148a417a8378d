/*
 * Fills the page of one recipe and shows its menu through a separate camera. SetRecipe() is the
 * one place that reads the save and the tables; Open() calls it before the page appears, and the
 * upgrade popup calls it again after a level-up. The camera follows the focus: OnFocus() switches
 * it on and draws the menu anew, and OnDefocus() switches it off.
 */
#include "game/ui/windows/recipes/recipe_info_window_context.h"

#include "game/cafe/camera_manager.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_window_context.h"
#include "game/ui/windows/recipes/recipe_red_dots.h"
#include "game/ui/windows/recipes/recipe_upgrade_window_context.h"

FIELDS(RecipeInfoWindowContext, MenuNameTerm, MenuDescriptionTerm, Level, CookTime, IncomeMultiplier, HasLevel,
       IsMaxLevel, HasUpgrade, HasUpgradeNotification, UpgradeRecipe)

void RecipeInfoWindowContext::Open(int recipeIndex) {
  // The recipe is set before the push, so that OnFocus() already finds the right index.
  ContextOf<RecipeInfoWindowContext>()->SetRecipe(recipeIndex);
  UINavigation::Push(WindowName::RecipeInfo);
}

// Fifteen significant digits hide the rounding of a double: 1.1 * 100 gives 110.00000000000001 but
// is shown as 110%. The level must be in the table, or at() throws.
std::string RecipeInfoWindowContext::MultiplierText(int level) {
  return fmt::format("{:.15g}%", DataContainer::Instance()->RecipeLevelDict.at(level).Multiplier * 100);
}

// Upgrades can be unlocked while a recipe is set. The button then appears by the same conditions
// as in SetRecipe(), without setting the whole page again.
void RecipeInfoWindowContext::Initialize() {
  Listen(GameLogic::Content().OnContentUnlocked, [this](ContentType content) {
    if (content == ContentType::RecipeUpgrade) HasUpgrade.Set(HasLevel.Get() && !IsMaxLevel.Get());
  });
}

void RecipeInfoWindowContext::SetRecipe(int recipeIndex) {
  auto data = DataContainer::Instance();
  auto recipe = Saved::Recipes()->RecipeModelDict.Find(recipeIndex);
  // A saved level of 0, a recipe not yet unlocked, counts as 1 here too, so the lookup of the
  // multiplier does not ask for level 0.
  int level = recipe ? std::max(1, recipe->Level) : 1;  // drip coffee has no record
  _recipeIndex = recipeIndex;
  MenuNameTerm.Set(ProductTermOf(recipeIndex));
  MenuDescriptionTerm.Set(ProductTermOf(recipeIndex) + "_Description");
  // The cast drops the fraction, so 2.5 seconds are shown as "2s".
  CookTime.Set(fmt::format("{}s", static_cast<int>(data->ProductDict.at(recipeIndex).CookTime)));
  Level.Set(LevelTextOf(level));
  IncomeMultiplier.Set(MultiplierText(level));
  HasLevel.Set(recipe && recipe->HasLevel());
  // Levels count from 1 with a row for each, so the number of rows is the highest level: with 10
  // rows, level 10 is the last.
  IsMaxLevel.Set(level >= std::ssize(data->RecipeLevelDict));
  HasUpgrade.Set(HasLevel.Get() && !IsMaxLevel.Get() &&
                 GameLogic::Content().IsContentUnlocked(ContentType::RecipeUpgrade));
  HasUpgradeNotification.Set(IsRedDotLit<RecipeCellRedDotSO>(recipeIndex));
  ShowMenu();
}

void RecipeInfoWindowContext::UpgradeRecipe() {
  // 0 means that no recipe has been set yet.
  if (!_recipeIndex) return;
  ContextOf<RecipeUpgradeWindowContext>()->SetRecipeUpgrade(_recipeIndex);
  UINavigation::Push(WindowName::RecipeUpgrade);
  StoryManager::Instance()->PlayHint(StoryId::RecipeUpgrade);
}

// Large enough for the plate in the layout, without reaching up to the title.
void RecipeInfoWindowContext::ShowMenu() const {
  constexpr float size = 1.6f, tallest = 3.7f, lift = 1.5f;
  ObjectFactory::CreateMenuObject(_recipeIndex, size, tallest).LocalPosition.y += lift;
}

// The menu's camera paints over all windows. So it is off while another window is on top, which may need it, too.
void RecipeInfoWindowContext::OnFocus() {
  // Another window may have put a different menu before the camera in the meantime, so the object
  // is made again.
  if (_recipeIndex) ShowMenu();
  CameraManager::Instance()->SetActiveCamera(CameraType::Menu, true);
  ContextOf<PhoneWindowContext>()->IsActiveAssetInfo.Set(false);
}

void RecipeInfoWindowContext::OnDefocus() {
  CameraManager::Instance()->SetActiveCamera(CameraType::Menu, false);
  ContextOf<PhoneWindowContext>()->IsActiveAssetInfo.Set(true);
}
