/*
 * Picks the first recipe that is worth an upgrade and follows it through the list, its info window
 * and the upgrade window. The choice is not stored: each step calls Wanted() again, so the windows
 * agree only while the save data and the cash give the same answer. If they no longer do, the
 * handlers return false instead of pressing.
 */
#include "game/data/names.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/savings.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "game/ui/windows/recipes/recipe_window_context.h"

namespace {

// Refines recipes now and then, as long as most of the cash stays for other things.
class RecipeHabit : public Habit {
 public:
  RecipeHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::Recipe, OpenWantedRecipe);
    Handle(WindowName::RecipeInfo, [] { return IsWantedShown() && Finger::Press("RecipeInfo/Contents/Button"); });
    // The recipe shown is read from the info window's context for this window too.
    Handle(WindowName::RecipeUpgrade, [] { return IsWantedShown() && Finger::Press("RecipeUpgrade/Contents/Button"); });
  }

  bool PlayAtHome() override {
    return Wanted() && _visit.Try([this] { return OpenApp(AppType::Recipe); });
  }

 private:
  static const RecipeModel* Wanted() {
    // A recipe that costs 200 needs 1000 to spare, and CanSpareCash adds the next cafe's price
    // once that is in sight.
    constexpr int thrift = 5;  // times the price
    for (auto& recipe : Saved::Recipes()->RecipeModelDict)
      if (recipe.Level > 0 && recipe.IsLevelUpAvailable() && CanSpareCash(recipe.GetUpgradeCost().Amount * thrift))
        return &recipe;
    return nullptr;
  }

  static bool IsWantedShown() {
    return Wanted() && ContextOf<RecipeInfoWindowContext>()->MenuNameTerm.Get() == ProductTermOf(Wanted()->Index);
  }

  static bool OpenWantedRecipe() {
    auto recipe = Wanted();
    if (!recipe) return false;
    auto book = ContextOf<RecipeWindowContext>();
    for (auto& cell : book->RecipeCells)
      if (cell->RecipeIndex.Get() == recipe->Index) return Finger::PressIn(*cell, "Space");
    // The recipe has no cell among those listed, so its category is opened, and a later call can
    // find the cell.
    for (auto& tab : book->RecipeCategories)
      if (tab->RecipeCategory == CategoryOfRecipe(recipe->Index)) return Finger::PressIn(*tab, "Button");
    return false;
  }

  NowAndThen _visit{std::chrono::minutes(10)};
};
HABIT(RecipeHabit)

}  // namespace
