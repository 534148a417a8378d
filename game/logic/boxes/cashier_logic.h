#pragma once

#include "game/logic/feature_logic.h"
#include "game/save/change_event_type.h"

// The till of a cafe that has been renovated. It gathers one cash at each interval, and one for some level-ups of
// towers, which count as long as this lives.
class CashierLogic : public FeatureLogic {
 public:
  explicit CashierLogic(int cafeIndex);  // it opens with a full drawer
  int Cash() const;                      // in the drawer
  int GetReward();                       // how much it was; what has begun of the next cash is lost

 private:
  void OnSaveChanged(ChangeEventType type, const std::any&);

  const std::string _timerKey;
  int _towerLevelUpCount = 0;  // since the last extra cash
};
