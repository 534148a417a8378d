#pragma once

#include "game/cafe/focusable_object.h"
#include "game/data/items/item.h"

// A chest that a skill has left on the floor. A tap on it or its bubble opens it.
class ChestReward : public FocusableObject {
 public:
  Item Reward;                 // of coins and cheese the id tells how many seconds of income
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
// For a row of the table ChestReward, else none. It stands at the nearest place where there is room. Who wants it to
// outlast a restart tells the cafe's record, too.
ChestReward* CreateChestRewardObject(vec3 position, int rewardIndex);
// The same for a row of the table ManagerSkillReward.
ChestReward* CreateManagerRewardObject(vec3 position, int rewardIndex, double buffEfficiency);
}  // namespace ObjectFactory
