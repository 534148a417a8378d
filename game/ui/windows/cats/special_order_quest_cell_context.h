#pragma once

#include "game/data/tables/quest.h"
#include "game/save/change_event_type.h"

// What a cat has ordered, and how much of it was delivered.
class SpecialOrderQuestCellContext : public Context {
 public:
  Property<bool> HasQuest, IsCompleted;
  Property<Picture> ProfileSprite;
  Property<std::string> Title, QuestValue;
  Property<float> QuestSlider;

  explicit SpecialOrderQuestCellContext(int questIndex);  // 0: a post without an order
  void RefreshQuest();
  void MoveToFeed();  // to the cat's post if it is done, else to the tower that makes what is missing

 private:
  void OnAssetChanged(ChangeEventType type, const std::any& details);
  void MoveToMissingMenu();
  static void MoveToTower(int towerIndex);

  const DataTable::SpecialOrderQuest* _specialOrderQuest;
};
