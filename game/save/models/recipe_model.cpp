/*
 * Tracks the level of one recipe and the experience that its ingredient towers have brought.
 * FillExp() opens a counter for each tower, AddExp() raises them, and IsReachedCondition()
 * compares them with the total from the level table. Raising the level leaves the counters alone.
 */
#include "game/save/models/recipe_model.h"

#include "game/data/data_container.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"

namespace {
auto& Levels() { return DataContainer::Instance()->RecipeLevelDict; }
}  // namespace

RecipeModel::RecipeModel(int index) : Index(index) { FillExp(); }

void RecipeModel::Store(SaveFields& save) {
  // IsNew and the alert flag are not stored, so a freshly loaded record starts with both false.
  save("idx", Index, "lvl", Level, "exp_tidx", _expByTowerIndexDict);
  if (save.IsReading()) FillExp();
}

// All ingredient towers of a recipe count from the start.
void RecipeModel::FillExp() {
  auto recipe = DataContainer::Instance()->RecipeDict.Find(Index);
  // Zero entries matter: IsReachedCondition() looks only at towers in the map, so a missing one
  // would not hold the level back.
  if (!recipe || !_expByTowerIndexDict.empty()) return;
  for (int tower : recipe->Ingredients) _expByTowerIndexDict[tower] = 0;
}

// Adds up all levels: the table lists the experience of each one alone, but experience is never spent.
int RecipeModel::ExpToLeave(int level) {
  int sum = 0;
  // With conditions of 10, 20 and 30 for levels 1 to 3, leaving level 2 takes 10 + 20 = 30.
  for (auto& [each, row] : Levels())
    if (each <= level) sum += row.Condition;
  return sum;
}

int RecipeModel::CalculateLevelUpCondition() const { return ExpToLeave(Level); }

bool RecipeModel::IsReachedCondition() const {
  int condition = CalculateLevelUpCondition();
  // The number of rows serves as the last level: with 5 rows, level 5 can go no further.
  return Level < std::ssize(Levels()) &&
         std::ranges::all_of(_expByTowerIndexDict, [&](auto& entry) { return entry.second >= condition; });
}

bool RecipeModel::IsLevelUpAvailable() const {
  return HasLevel() && IsReachedCondition() && GameLogic::Content().IsContentUnlocked(ContentType::RecipeUpgrade);
}

Item RecipeModel::GetUpgradeCost() const { return Item(ItemType::Cash, Levels().at(Level).Price); }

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
  OnIsNewChanged->Raise();
}

// Checks neither experience nor cost; that is up to the caller.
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
  // Leaves the flag unset while the content is locked, so a later call can still alert.
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Recipe)) return;
  _isLevelUpAvailableAlerted = true;
  OnLevelUpAvailable->Raise(Index);
}
