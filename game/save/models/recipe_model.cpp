#include "game/save/models/recipe_model.h"

#include "game/data/data_container.h"
#include "game/foundation/red_dot_controller.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/context_control.h"
#include "game/ui/red_dot_rules.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"

namespace {
auto& Levels() { return DataContainer::Instance()->RecipeLevelDict; }
}  // namespace

RecipeModel::RecipeModel(int index) : Index(index) { FillExp(); }

void RecipeModel::Store(SaveFields& save) {
  save("idx", Index, "lvl", Level, "exp_tidx", _expByTowerIndexDict);
  FillExp();
}

// All ingredient towers of a recipe count from the start.
void RecipeModel::FillExp() {
  auto recipe = DataContainer::Instance()->RecipeDict.Find(Index);
  if (!recipe || !_expByTowerIndexDict.empty()) return;
  for (int tower : recipe->Ingredients) _expByTowerIndexDict[tower] = 0;
}

bool RecipeModel::IsReachedCondition() const {
  int condition = Level ? Levels().at(Level).Condition : 0;
  return Level < std::ssize(Levels()) &&
         std::ranges::all_of(_expByTowerIndexDict, [&](auto& entry) { return entry.second >= condition; });
}

bool RecipeModel::IsLevelUpAvailable() const {
  return HasLevel() && IsReachedCondition() && GameLogic::Content().IsContentUnlocked(ContentType::RecipeUpgrade);
}

Item RecipeModel::GetUpgradeCost() const { return {ItemType::Cash, static_cast<double>(Levels().at(Level).Price)}; }

int RecipeModel::GetExp(int towerIndex) const {
  auto exp = _expByTowerIndexDict.Find(towerIndex);
  return exp ? *exp : 0;
}

void RecipeModel::AddExp(int towerIndex, int amount) {
  auto& towers = DataContainer::Instance()->RecipeDict.at(Index).Ingredients;
  if (std::ranges::find(towers, towerIndex) != towers.end()) _expByTowerIndexDict[towerIndex] += amount;
}

void RecipeModel::SetExp(int towerIndex, int amount) { _expByTowerIndexDict[towerIndex] = amount; }

void RecipeModel::Unlock() {
  Level = 1;
  SetIsNew(true);
  Changed();
}

void RecipeModel::ClearIsNewFlag() { SetIsNew(false); }

void RecipeModel::SetIsNew(bool isNew) {
  IsNew = isNew;
  RedDotController::Instance()->InvokeRefreshStatus<ShowcaseMenuCellRedDotSO>();
  RedDotController::Instance()->InvokeRefreshStatus<ShowcaseRedDotSO>();
}

void RecipeModel::LevelUp() { RaiseLevelTo(Level + 1); }
void RecipeModel::LevelUpToMaxLevel() { RaiseLevelTo(std::ssize(Levels())); }

void RecipeModel::RaiseLevelTo(int level) {
  if (Level >= std::ssize(Levels())) return;
  Level = level;
  _isLevelUpAvailableAlerted = false;
  Changed(true);
}

void RecipeModel::ToastLevelUpAvailableAlert() {
  if (_isLevelUpAvailableAlerted || Level == 0 || !IsReachedCondition()) return;
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Recipe)) return;
  _isLevelUpAvailableAlerted = true;
  ContextControl::ToastPhoneMessage({
      .App = AppType::Recipe,
      .TitleTerm = "UI/UpgradeRecipe/Title",
      .MessageTerm = "UI/UpgradeRecipe/Alert/Unlock/Description",
      .Parameters = {{LocalizeParams::Menu, Localization::Text(fmt::format("Product/{}", Index))}},
      .OnClick =
          [recipe = Index] {
            UINavigation::PopUntil(WindowName::Home);
            UINavigation::OpenPhone();
            UINavigation::Push(WindowName::Recipe);
            RecipeInfoWindowContext::Open(recipe);
          },
  });
}
