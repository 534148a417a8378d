#pragma once

#include "game/data/tables/quest.h"
#include "game/data/tables/tower.h"
#include "game/ui/item_cell_context.h"

// The bar with the current main quest: its goal, the progress, and the reward to collect.
class MainQuestContext : public Context {
 public:
  Property<float> MainQuestSlider;
  Property<std::string> Title, Description;
  Property<bool> HasMainQuest, HasMainQuestSlider, IsMainQuestCleared;
  Property<std::shared_ptr<ItemCellContext>> RewardItemCell;  // the first reward that is not fame, or none
  Collection<ItemContext> Rewards;
  Property<bool> HasQuestsElsewhere;  // and none here
  Dictionary ElsewhereParams;         // the cafe where they are

  static std::shared_ptr<MainQuestContext> Shared();  // one for all windows

  void Initialize() override;
  void RefreshMainQuest();
  void CollectMainQuestItem();
  void RequestQuestGuide();
  void ShowCafeWithQuests();

 private:
  struct Goal {
    TextMap Parameters;
    double Value = 0, Target = 0;
    std::string DescriptionTerm = {};  // other than the quest's own
  };
  Goal GoalOf(const DataTable::MainQuest& quest) const;
  static Goal OpeningOf(int cafeIndex);
  static Goal BuildingOf(int cafeIndex, const DataTable::BuildOrder* order);
  void ShowRewards(const DataTable::MainQuest& quest);
  void RefreshElsewhere();

  const DataTable::MainQuest* _shownQuest = nullptr;
};
