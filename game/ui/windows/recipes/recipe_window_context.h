#pragma once

#include "game/data/tables/recipe.h"
#include "game/ui/asset_context.h"

// A tab of the recipe book.
class RecipeCategoryContext : public Context {
 public:
  const DataTable::RecipeCategory RecipeCategory;
  Property<int> RecipeCategoryIndex;
  Property<Picture> CategorySprite;
  Property<bool> IsCurrentCategory;
  Property<bool> HasRecipes;  // the book has pages for it

  explicit RecipeCategoryContext(DataTable::RecipeCategory category);
  void OnClick();
};

// A recipe in the book: a silhouette until it is learnt.
class RecipeCellContext : public Context {
 public:
  const int RecipeSortOrder;
  Property<int> RecipeIndex;
  Property<std::string> Name, Ingredient, Level;
  Property<bool> HasLevel, IsLocked;
  Property<bool> IsUnlockable;  // its towers are built; a tap learns it
  Property<Picture> MenuSprite;
  Property<Rgba> MenuSpriteColor;

  // No recipe has a topping yet.
  Property<std::string> Garnish;
  Property<bool> IsGarnishFoldArrowActive;

  explicit RecipeCellContext(const DataTable::Recipe& recipe);
  void Refresh();
  void UnlockRecipe();
  void OpenRecipe();

 private:
  void TellWhatIsMissing() const;
  const DataTable::Recipe& _recipe;
};

// The recipe book: one category at a time.
class RecipeWindowContext : public AssetContext {
 public:
  Collection<RecipeCategoryContext> RecipeCategories;
  Collection<RecipeCellContext> RecipeCells;
  Property<std::string> UserLevel{"0"};

  void Initialize() override;
  void Dispose() override;
  void SelectCategory(DataTable::RecipeCategory category);
  void RefreshCells();

 protected:
  void OnShowing() override;
  void OnShown() override;
  void RefreshAsset() override { RefreshCells(); }
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;

 private:
  void RecreateRecipeCells();
  std::optional<DataTable::RecipeCategory> _category;
};
