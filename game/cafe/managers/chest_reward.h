#pragma once

#include "game/cafe/focusable_object.h"
#include "game/data/items/item.h"

// A chest that a skill has left on the floor. A tap on it or its bubble opens it.
class ChestReward : public FocusableObject {
 public:
  Item Reward;  // of coins and cheese the id tells how many seconds of income

  void SetReward(const Item& reward, int wayPointIndex, int rewardIndex, double buffEfficiency);
  void AddInteractableBubble();
  void OnClickObject() override;
  void OnClickBubble() override;

 private:
  Item GrantedItem() const;

  int _wayPointIndex = -1, _rewardIndex = 0;
  double _buffEfficiency = 1;
};

namespace ObjectFactory {
// For a row of the table ChestReward, else none. Who wants it to outlast a restart tells the cafe's record, too.
ChestReward* CreateChestRewardObject(vec3 position, int wayPointIndex, int rewardIndex);
// The same for a row of the table ManagerSkillReward.
ChestReward* CreateManagerRewardObject(vec3 position, int wayPointIndex, int rewardIndex, double buffEfficiency);
}  // namespace ObjectFactory
