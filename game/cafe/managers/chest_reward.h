#pragma once

#include "game/cafe/focusable_object.h"
#include "game/data/items/item.h"

// A chest that a skill has left on the floor. A tap on it or its bubble opens it.
class ChestReward : public FocusableObject {
 public:
  Item Reward;                 // for coins and cheese, the id is the number of seconds of income
  bool IsFromManager = false;  // its reward is a row of the table ManagerSkillReward

  void SetReward(const Item& reward, int rewardIndex, double buffEfficiency);
  void AddInteractableBubble();
  void OnClickObject() override;
  void OnClickBubble() override;

 private:
  Item GrantedItem() const;

  int _rewardIndex = 0;
  double _buffEfficiency = 1;
};

namespace ObjectFactory {
// Creates the chest of a row of the table ChestReward, at the nearest free place. Returns null if there is no such row.
// To keep the chest across restarts, also add it to the cafe's record.
ChestReward* CreateChestRewardObject(vec3 position, int rewardIndex);
// The same for a row of the table ManagerSkillReward.
ChestReward* CreateManagerRewardObject(vec3 position, int rewardIndex, double buffEfficiency);
}  // namespace ObjectFactory
