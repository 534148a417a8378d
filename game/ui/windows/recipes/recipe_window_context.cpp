/*
 * Runs the recipe book: a tab for each category and a cell for each recipe of the chosen one.
 * SelectCategory() is the way to change tabs, for the player, the guide and the opening of the
 * window alike, and it builds the cells anew. When the saved recipes change, the cells stay and
 * just refresh. A cell derives its state from the save each time, so it can be refreshed at any
 * moment.
 */
#include "game/ui/windows/recipes/recipe_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/level_text.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "game/ui/windows/recipes/recipe_red_dots.h"
#include "texts/UI.h"

FIELDS(RecipeCategoryContext, RecipeCategoryIndex, CategorySprite, IsCurrentCategory, HasRecipes, OnClick)
FIELDS(RecipeCellContext, RecipeIndex, Name, Ingredient, Level, HasLevel, IsLocked, IsUnlockable, MenuSprite,
       MenuSpriteColor, Garnish, IsGarnishFoldArrowActive, UnlockRecipe, OpenRecipe)
FIELDS(RecipeWindowContext, RecipeCategories, RecipeCells, UserLevel)

// ---- a tab

RecipeCategoryContext::RecipeCategoryContext(DataTable::RecipeCategory category)
    : RecipeCategory(category),
      RecipeCategoryIndex(static_cast<int>(category)),
      CategorySprite(ObjectFactory::GetRecipeCategorySprite(EnumName(category))),
      HasRecipes(std::ranges::any_of(DataContainer::Instance()->RecipeDict,
                                     [=](auto& entry) { return entry.second.Category == category; })) {}

// The tab does not mark itself. The window does, as it has to clear the mark of the other tabs,
// too.
void RecipeCategoryContext::OnClick() { ContextOf<RecipeWindowContext>()->SelectCategory(RecipeCategory); }

// ---- a recipe

RecipeCellContext::RecipeCellContext(const DataTable::Recipe& recipe)
    : RecipeSortOrder(recipe.SortOrder),
      RecipeIndex(recipe.Index),
      MenuSprite(ObjectFactory::GetMenuSprite(recipe.Index)),
      _recipe(recipe) {
  Refresh();
}

void RecipeCellContext::Refresh() {
  constexpr Rgba silhouette{0, 0, 0, 1};
  auto saved = Saved::Recipes()->RecipeModelDict.Find(_recipe.Index);
  bool isDrip = _recipe.Index == RecipeId::DripCoffee;  // known from the first day, and without levels
  // There are three states. Without a record the recipe is locked and cannot be unlocked yet; with
  // a record at level 0 it is locked but ready to unlock; from level 1 on it is learnt. Drip
  // coffee counts as learnt with or without a record.
  bool isLearnt = isDrip || (saved && saved->Level >= 1);
  IsLocked.Set(!isLearnt);
  IsUnlockable.Set(saved && !isLearnt);
  HasLevel.Set(isLearnt && !isDrip);
  MenuSpriteColor.Set(isLearnt ? Rgba() : silhouette);
  Name.Set(isLearnt ? ProductNameOf(_recipe.Index) : "<color=#B7B7B7>???");
  // The ingredients and the level of an unknown recipe are left unset, in line with its hidden
  // name.
  if (!isLearnt) return;
  auto ingredients = ProductNameOf(_recipe.MainIngredient);
  // Gives the main ingredient first, then the others, as in "A + B + C".
  for (int ingredient : _recipe.SubIngredients) ingredients += " + " + ProductNameOf(ingredient);
  Ingredient.Set(ingredients);
  if (saved) Level.Set(LevelTextOf(saved->Level));
}

void RecipeCellContext::UnlockRecipe() {
  if (!IsUnlockable.Get()) return;
  // The window for a new recipe opens only if the unlocking succeeded. The cell is refreshed
  // either way, so that it shows what the save now holds.
  if (GameLogic::Recipe().UnlockRecipe(_recipe.Index)) LevelUpWindowContext::OpenNewRecipe(_recipe.Index);
  Refresh();
}

// A learnt recipe opens its page, and one without a record tells what is missing. One that is
// ready to unlock does nothing here, as UnlockRecipe() takes care of it.
void RecipeCellContext::OpenRecipe() {
  if (!IsLocked.Get())
    RecipeInfoWindowContext::Open(_recipe.Index);
  else if (!IsUnlockable.Get())
    TellWhatIsMissing();
}

// Names the tower that teaches the recipe. It may be the second one of its kind, or belong to another cafe.
void RecipeCellContext::TellWhatIsMissing() const {
  // The first build order that unlocks the recipe ends the search. If none does, no message
  // appears.
  for (auto& [index, order] : DataContainer::Instance()->BuildOrderDict) {
    if (order.UnlockRecipe != _recipe.Index) continue;
    auto tower = Tower::GetNameToBuild(order);
    if (order.CafeId() != SceneControl::CurrentCafeIndex()) tower += fmt::format(" ({})", CafeNameOf(order.CafeId()));
    ContextControl::ToastSystemMessage(WithValue(ScriptLocalization::UI::Require_Exp(), tower));
    return;
  }
}

// ---- the book

void RecipeWindowContext::Initialize() {
  for (auto category : EnumValues<DataTable::RecipeCategory>())
    RecipeCategories.Add(Make<RecipeCategoryContext>(category));
  // Also builds the first cells. For that, _category must not be Coffee beforehand, since
  // SelectCategory() returns early when nothing changes.
  SelectCategory(DataTable::RecipeCategory::Coffee);
}

void RecipeWindowContext::Dispose() {
  AssetContext::Dispose();
  DisposeAll(RecipeCategories);
  DisposeAll(RecipeCells);
}

void RecipeWindowContext::SelectCategory(DataTable::RecipeCategory category) {
  // Stores the new category and compares it with the old one in one step. A repeated press on the
  // open tab thus keeps its cells.
  if (std::exchange(_category, category) == category) return;
  for (auto& tab : RecipeCategories) tab->IsCurrentCategory.Set(tab->RecipeCategory == category);
  RecreateRecipeCells();
}

void RecipeWindowContext::RecreateRecipeCells() {
  DisposeAll(RecipeCells);
  for (auto& [index, recipe] : DataContainer::Instance()->RecipeDict)
    if (recipe.Category == _category) RecipeCells.Add(Make<RecipeCellContext>(recipe));
  // The guide presses cells by their place, so this order also decides which recipes it reaches.
  Sort(RecipeCells, [](auto& one, auto& other) { return one->RecipeSortOrder < other->RecipeSortOrder; });
}

// Keeps the cells and their order, since learning or upgrading a recipe moves it neither to
// another category nor to another place.
void RecipeWindowContext::RefreshCells() {
  for (auto& cell : RecipeCells) cell->Refresh();
}

// Opens the first category in which there is something to do.
void RecipeWindowContext::OnShowing() {
  // The level is read at each showing, as it may have risen since the last one.
  UserLevel.Set(std::to_string(Saved::Resources()->Level));
  for (auto& tab : RecipeCategories) {
    // If no tab is lit, the loop changes nothing and the book opens where it was left.
    if (!IsRedDotLit<RecipeCategoryRedDotSO>(tab->RecipeCategoryIndex.Get())) continue;
    SelectCategory(tab->RecipeCategory);
    break;
  }
  AssetContext::OnShowing();
}

void RecipeWindowContext::OnShown() { StoryManager::Instance()->PlayHint(StoryId::NewRecipe); }

// Other changes, such as cash, do not alter what a cell shows.
void RecipeWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Recipe) RefreshCells();
}
