/*
 * Replays the quest table of each cafe in order, without running the game, and adds up the least
 * fame a player must have by then. Before a quest is counted, its feature must already be unlocked
 * at that fame; otherwise the quest could ask for something the player cannot use yet.
 */
#include <gtest/gtest.h>

#include "game/progression/quests/quest_guide.h"
#include "tests/data/tables.h"

namespace {

using DataTable::BuildOrder;

// The least progress with which a player can have completed the given quests of a cafe.
class LeastProgress {
 public:
  LeastProgress(const DataContainer& data, int cafe) : _data(data), _cafe(cafe) {}

  void Do(const DataTable::MainQuest& quest) {
    int first = static_cast<int>(quest.Condition_0);
    // Only mice beyond those that come with ingredient towers count as hired: a quest for 5 mice
    // with 3 such towers needs 2. The maximum keeps a later, smaller demand from lowering the
    // number.
    if (quest.QuestType == MainQuestType::HireWorker) _hired = std::max(_hired, first - CountIngredients());
    bool isOfTower = quest.QuestType == MainQuestType::BuildTower || quest.QuestType == MainQuestType::UpgradeTower;
    if (!isOfTower || first != _cafe) return;
    auto order = _data.GetBuildOrder(first, static_cast<int>(quest.Condition_1), static_cast<int>(quest.Condition_2));
    Build(*order);
    auto& level = _levels[order->BuildIndex];
    level = std::max(level, static_cast<int>(quest.Condition_3));
  }

  int Fame() const {
    auto& gains = _data.FameAcquireDict.at(_cafe);
    int fame = _hired * gains.HireWorker;
    // Building already gives level 1, so a tower at level 10 adds one building gain and 9 upgrade
    // gains.
    for (auto& [index, level] : _levels) fame += gains.BuildTower + (level - 1) * gains.UpgradeTower;
    return fame;
  }

 private:
  void Build(const BuildOrder& order) {
    // A tower that is already there keeps its level and ends the recursion, as its parents were
    // added along with it.
    if (!_levels.emplace(order.BuildIndex, 1).second) return;
    if (auto parent = _data.BuildOrderDict.Find(order.ParentBuildIndex)) Build(*parent);
  }

  // Each ingredient tower comes with its first mouse.
  int CountIngredients() const {
    return static_cast<int>(std::ranges::count_if(_levels, [this](auto& tower) {
      return _data.GetTowerData(_data.BuildOrderDict.at(tower.first).TowerIndex)->Type ==
             DataTable::TowerType::Ingredient;
    }));
  }

  const DataContainer& _data;
  int _cafe;
  std::map<int, int> _levels;  // of towers, by build index
  int _hired = 0;
};

TEST(QuestOrderTest, NoQuestComesBeforeItsFeatureIsOpen) {
  DataContainer data;
  LoadTables(RealTables(), data);
  for (auto& [cafe, quests] : data.MainQuestDict) {
    LeastProgress progress(data, cafe);
    for (auto& [order, quest] : quests) {
      auto way = QuestWay::Find(quest.QuestType);
      if (way && way->Content) {
        auto& unlock = data.ContentUnlockDict.at(*way->Content);
        int fame =
            unlock.UnlockCafeId == cafe ? progress.Fame() : data.CafeDict.at(unlock.UnlockCafeId + 1).RequireFame;
        EXPECT_GE(fame, unlock.UnlockFame) << "quest " << quest.QuestIndex << " needs " << EnumName(*way->Content);
      }
      // Counted after the check, so that a quest cannot unlock its own feature.
      progress.Do(quest);
    }
  }
}

}  // namespace
