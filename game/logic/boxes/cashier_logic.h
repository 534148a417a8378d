#pragma once

#include "game/logic/feature_logic.h"
#include "game/save/change_event_type.h"

// The cash register of a renovated cafe. It gains one cash per interval, and one after a number of tower level-ups,
// which are counted as long as this object exists.
class CashierLogic : public FeatureLogic {
 public:
  explicit CashierLogic(int cafeIndex);  // the drawer is full at first
  int Cash() const;                      // in the drawer
  int GetReward();                       // returns the cash; progress towards the next one is lost

 private:
  void OnSaveChanged(ChangeEventType type, const std::any&);

  const std::string _timerKey;
  int _towerLevelUpCount = 0;  // since the last extra cash
};
