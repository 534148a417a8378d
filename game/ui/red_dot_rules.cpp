/*
 * Works out whether each red dot is lit, from the save, the data tables and, for some rules, the
 * open windows and the towers. Rules for a single thing take its index as the parameter. Rules for
 * a group of recipes, menus or skins ask the rule of the single thing through RedDotController, so
 * a change to that rule reaches the dots above it. No answer is kept here.
 */
#include "game/ui/red_dot_rules.h"

#include "game/cafe/towers/ingredient_tower.h"
#include "game/data/data_container.h"
#include "game/foundation/red_dot_controller.h"
#include "game/logic/bean_card_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/logic/skin_logic.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/worker_window_context.h"

FIELDS(RecipeCellRedDotSO)
FIELDS(RecipeCategoryRedDotSO)
FIELDS(RecipeAppRedDotSO)
FIELDS(ShowcaseMenuCellRedDotSO)
FIELDS(ShowcaseRedDotSO)
FIELDS(SkinCellRedDotSO)
FIELDS(SkinTypeRedDotSO)
FIELDS(SkinRedDotSO)
FIELDS(TowerRedDotSO)
FIELDS(StaffingRedDotSO)
FIELDS(BeanPackagingRedDotSO)
FIELDS(WorldMapPrestigeCellRedDotSO)
FIELDS(ShopCellRedDotSO)

namespace {

// Takes a plain int, so it can itself be the predicate of any_of, as in ShowcaseRedDotSO.
template <class Rule>
bool IsLit(int index) {
  return RedDotController::Instance()->GetStatus<Rule>(index);
}
// An absent index is looked up as 0. The result is null when the save has no such recipe, and
// callers must test it.
const RecipeModel* KnownRecipe(std::optional<int> index) {
  return Saved::Recipes()->RecipeModelDict.Find(index.value_or(0));
}
bool IsUnlocked(ContentType content) { return GameLogic::Content().IsContentUnlocked(content); }

}  // namespace

// Level 0 lights the dot with no further test; from level 1 on, IsLevelUpAvailable decides.
bool RecipeCellRedDotSO::GetStatus(std::optional<int> recipeIndex) {
  auto recipe = KnownRecipe(recipeIndex);
  return recipe && (recipe->Level < 1 || recipe->IsLevelUpAvailable());
}
// The parameter has to be the integer value of a category, as CategoryOfRecipe returns it. An
// empty one equals no category, so the dot stays dark.
bool RecipeCategoryRedDotSO::GetStatus(std::optional<int> firstRecipeIndex) {
  return std::ranges::any_of(DataContainer::Instance()->RecipeDict, [=](auto& entry) {
    return static_cast<int>(CategoryOfRecipe(entry.first)) == firstRecipeIndex &&
           IsLit<RecipeCellRedDotSO>(entry.first);
  });
}
// The cell and category rules do not test these unlocks, so they may be lit while this one is
// dark.
bool RecipeAppRedDotSO::GetStatus(std::optional<int>) {
  return IsUnlocked(ContentType::Facility) && IsUnlocked(ContentType::Recipe) &&
         std::ranges::any_of(DataContainer::Instance()->RecipeDict,
                             [](auto& entry) { return IsLit<RecipeCellRedDotSO>(entry.first); });
}

bool ShowcaseMenuCellRedDotSO::GetStatus(std::optional<int> recipeIndex) {
  auto recipe = KnownRecipe(recipeIndex);
  return recipe && recipe->IsNew;
}
bool ShowcaseRedDotSO::GetStatus(std::optional<int>) {
  return UINavigation::Current() && !UINavigation::IsCurrent(WindowName::Showcase) &&
         std::ranges::any_of(GameLogic::Recipe().GetCraftableRecipesByCafe(GameLogic::Cafe().CurrentCafeIndex()),
                             IsLit<ShowcaseMenuCellRedDotSO>);
}

bool SkinCellRedDotSO::GetStatus(std::optional<int> skinIndex) {
  return skinIndex && Preferences::GetInt(ResourceDataModel::NewSkinKey(*skinIndex)) == 1;
}
bool SkinTypeRedDotSO::GetStatus(std::optional<int> skinType) {
  return std::ranges::any_of(DataContainer::Instance()->SkinDict, [=](auto& entry) {
    return static_cast<int>(entry.second.Type) == skinType && IsLit<SkinCellRedDotSO>(entry.first);
  });
}
bool SkinRedDotSO::GetStatus(std::optional<int>) {
  return GameLogic::Skin().HasPrestigeNews(SkinPlace::Interior) ||
         std::ranges::any_of(DataContainer::Instance()->SkinDict, [](auto& entry) {
           // Skins of type None do not count here, even when their own cell is lit.
           return entry.second.Type != DataTable::SkinType::None && IsLit<SkinCellRedDotSO>(entry.first);
         });
}

// Without a ConstructWindowContext the dot is dark, whatever could be built.
bool TowerRedDotSO::GetStatus(std::optional<int>) {
  auto window = ContextOf<ConstructWindowContext>();
  return window && IsUnlocked(ContentType::Facility) && window->IsAnyBuildable();
}
bool StaffingRedDotSO::GetStatus(std::optional<int>) {
  // The worker count is tested first, so a cell context is made just for towers that have a
  // worker, and only to ask IsHirable.
  return IsUnlocked(ContentType::Staffing) && std::ranges::any_of(Tower::GetAll<IngredientTower>(), [](auto tower) {
           return tower->Model()->WorkerCount > 0 && Make<WorkerCellContext>(*tower)->IsHirable();
         });
}
bool BeanPackagingRedDotSO::GetStatus(std::optional<int>) {
  auto& beans = GameLogic::BeanCard();
  return IsUnlocked(ContentType::Roasting) && beans.GetBeanCardAmount() > 0 &&
         beans.GetBeanPackagingStatus() != BeanPackagingStatus::OnSale;
}
bool WorldMapPrestigeCellRedDotSO::GetStatus(std::optional<int> cafeIndex) {
  auto cafe = cafeIndex ? DataContainer::Instance()->CafeDict.Find(*cafeIndex) : nullptr;
  if (!cafe) return false;
  auto& cafes = GameLogic::Cafe();
  // Before the first prestige fame decides, afterwards the towers' overall level. With RequireFame
  // 500 and PrestigeLevelCondition 40, a cafe with count 0 lights up at fame 500; with count 1 it
  // needs level 40, whatever its fame.
  if (cafes.GetPrestigeCount(cafeIndex) < 1) return cafes.CurrentFame(*cafeIndex) >= cafe->RequireFame;
  return cafes.CalculateTowerLevelOverall(*cafeIndex) >= cafe->PrestigeLevelCondition;
}
bool ShopCellRedDotSO::GetStatus(std::optional<int> shopIndex) {
  auto product = shopIndex ? DataContainer::Instance()->ShopDict.Find(*shopIndex) : nullptr;
  return product && product->GetIsSale() && product->HasNotification();
}
