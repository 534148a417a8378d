/*
 * Keeps the built towers and passes each change on to the systems that depend on it. AddTower and
 * LevelUpTower change the tower first, then update recipes, and raise their event last, so
 * listeners find everything in place. BuildIndexes is derived: it is rebuilt from the records on
 * initialization and extended by AddTower. The static build order, looked up by cafe, tower and
 * sub index, decides which towers are valid and which one is last.
 */
#include "game/save/models/tower_data_model.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/crash_log.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"

namespace {
// Decides which towers count towards the workers of a cafe, start with one and can gain more.
bool HasWorkers(int towerIndex) { return KindOfTower(towerIndex) == DataTable::TowerType::Ingredient; }

const DataTable::BuildOrder* BuildOrderOf(const TowerModel& tower) {
  return DataContainer::Instance()->GetBuildOrder(tower.CafeIndex, tower.TowerIndex, tower.TowerSubIndex);
}
}  // namespace

void TowerDataModel::Store(SaveFields& save) { save("tw_mdls", TowerModelDict, "pct_lvl", PaidCheeseTowerLevel); }

void TowerDataModel::Verify() const {
  // The first impossible tower ends the check with an exception, unlike CalculateOnInitialize,
  // which reports a tower without a build order row and goes on.
  for (auto& tower : TowerModelDict) {
    VerifyKnown(DataContainer::Instance()->TowerDict, tower.TowerIndex, "tower");
    if (!BuildOrderOf(tower) || tower.Level < 1 || tower.WorkerCount < 0)
      throw std::runtime_error(fmt::format("nobody can have built the tower on seat {}", tower.Seat));
  }
}

void TowerDataModel::CalculateOnInitialize() {
  // Cleared first, so that a second call does not add to the old list. Towers whose rows share a
  // build index give one entry.
  BuildIndexes.clear();
  for (auto& tower : TowerModelDict) {
    auto row = BuildOrderOf(tower);
    if (!row)
      CrashLog::LogCrashReportException(
          std::runtime_error(fmt::format("TowerDataModel.CalculateOnInitialize() - BuildOrder not found. CafeId: {}, "
                                         "TowerIndex: {}, TowerSubIndex: {}",
                                         tower.CafeIndex, tower.TowerIndex, tower.TowerSubIndex)));
    else if (std::ranges::find(BuildIndexes, row->BuildIndex) == BuildIndexes.end())
      BuildIndexes.push_back(row->BuildIndex);
  }
}

bool TowerDataModel::HasTower(int towerIndex, std::optional<int> cafeIndex, std::optional<int> subIndex) const {
  // An omitted filter falls back to the tower's own value and so matches: HasTower(7) accepts any
  // cafe, HasTower(7, 2) only cafe 2.
  return std::ranges::any_of(TowerModelDict, [=](auto& tower) {
    return tower.TowerIndex == towerIndex && tower.CafeIndex == cafeIndex.value_or(tower.CafeIndex) &&
           tower.TowerSubIndex == subIndex.value_or(tower.TowerSubIndex);
  });
}

int TowerDataModel::CalculateWorkerCount(int cafeIndex) const {
  int count = 0;
  for (auto& tower : TowerModelDict)
    if (tower.CafeIndex == cafeIndex && HasWorkers(tower.TowerIndex)) count += tower.WorkerCount;
  return count;
}

const TowerModel* TowerDataModel::GetLastTowerModel() const {
  const TowerModel* last = nullptr;
  int lastIndex = INT_MIN;
  for (auto& tower : TowerModelDict) {
    auto row = BuildOrderOf(tower);
    // Towers without a row are passed over, and of equal indexes the first one found stays. If no
    // tower has a row, the result is null.
    if (!row || row->BuildIndex <= lastIndex) continue;
    last = &tower;
    lastIndex = row->BuildIndex;
  }
  return last;
}

void TowerDataModel::AddTower(int seat, const DataTable::BuildOrder& buildOrder) {
  if (TowerModelDict.Has(seat)) return;
  auto tower = std::make_shared<TowerModel>(seat);
  tower->Build(buildOrder.CafeId(), buildOrder.TowerIndex, buildOrder.TowerSubIndex, buildOrder.TargetTowerIndex);
  // An ingredient tower starts with one worker; other kinds keep the default of 0.
  if (HasWorkers(buildOrder.TowerIndex)) tower->SetWorkerCount(1);
  BuildIndexes.push_back(buildOrder.BuildIndex);
  TowerModelDict.Add(tower);

  // Comes after the tower has joined the records and BuildIndexes, so whatever is looked up there
  // already includes it.
  StoryManager::Instance()->UnlockStoryAndFeed(StoryConditionType::BuildTower);
  auto recipes = Saved::Recipes();
  recipes->AddRecipe(buildOrder.UnlockRecipe);
  // Has to follow AddRecipe, so that a recipe unlocked by this very tower gets its experience as
  // well.
  for (auto& recipe : recipes->RecipeModelDict) recipe.AddExp(buildOrder.TowerIndex, 1);  // also locked ones
  recipes->Changed();
  Changed(true, ChangeEventType::TowerAdded, TowerEventArgs{tower});
}

void TowerDataModel::LevelUpTower(int seat, int amount) {
  // Share is used instead of GetTowerModel because the event below carries the tower itself, not a
  // plain pointer.
  auto tower = TowerModelDict.Share(seat);
  if (!tower) return;
  tower->AddLevel(amount);
  Tell(Deed::LevelUpTower, amount);
  Saved::User()->AddStatistic(StatId::TowerLevels, amount);
  Saved::Recipes()->AddRecipeExp(tower->TowerIndex, amount);
  Changed(false, ChangeEventType::TowerLevelUp, TowerEventArgs{tower});
}

void TowerDataModel::AddWorker(int seat) {
  auto tower = GetTowerModel(seat);
  if (!tower || !HasWorkers(tower->TowerIndex)) return;
  tower->AddWorkerCount(1);
  Tell(Deed::GainWorker);
  Changed(false, ChangeEventType::Worker);
}

void TowerDataModel::SetTowerSeat(int beforeSeat, int newSeat) {
  auto tower = GetTowerModel(beforeSeat);
  if (!tower || TowerModelDict.Has(newSeat)) return;
  // The records take their key from Seat, so a copy gets the new seat before it is added, and only
  // then does the old record go. Pointers to the old model do not follow the move and must be
  // fetched again.
  auto moved = tower->DeepCopy();
  moved->SetSeat(newSeat);
  TowerModelDict.Add(moved);
  TowerModelDict.Remove(beforeSeat);
  Changed();
}

void TowerDataModel::ResetTowerLevel(int seat) {
  if (auto tower = GetTowerModel(seat)) {
    tower->SetLevel(1);
    // The waiting time goes too, so that its earnings are not carried over into the reset tower.
    tower->SetUncollectedSeconds(0);
  }
  Tell(Deed::ResetTower);
  Changed(false, ChangeEventType::TowerLevelUp);
}

void TowerDataModel::ResetWorkerCount(int seat) {
  if (auto tower = GetTowerModel(seat)) tower->SetWorkerCount(1);
  Changed(false, ChangeEventType::Worker);
}

void TowerDataModel::InitializePaidCheeseTowerLevel() {
  // A level already reached is kept: 0 becomes 1, but 4 stays 4.
  PaidCheeseTowerLevel = std::max(PaidCheeseTowerLevel, 1);
  Changed();
}

void TowerDataModel::LevelUpPaidCheeseTower() {
  PaidCheeseTowerLevel++;
  Changed();
}
