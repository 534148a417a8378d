#pragma once

#include "game/cafe/focusable_object.h"
#include "game/save/change_event_type.h"

// The till of a cafe that has been renovated. It gathers one cash at each interval, and one for some level-ups of
// towers. Only its bubble takes a tap.
class Cashier : public FocusableObject {
 public:
  int CashReward = 0;  // as last refreshed

  int ElapsedSecond() const;
  void InitializeTimer();
  void AddTimerPassedSeconds(int second);
  void RefreshElapseTimeAndReward();
  void GetReward();  // what has begun of the next cash is lost

  void AddInteractableBubble();
  void RemoveInteractableBubble();  // until there is enough again
  void ShowSpeechBubble();
  void OnClickBubble() override;
  void OnClickObject() override {}
  vec3 InteractableBubblePivot() const override { return {0, 300, 0}; }

  void Enabled() override;
  void Disabled() override;

 private:
  void OpenCounter();
  Task<> CheckCashAmountRoutine();
  void OnTowerLevelUpChanged(ChangeEventType type);

  int _cafeIndex = 0;
  int _towerLevelUpCount = 0;  // since the last extra cash
  Listener _whileEnabled;
};
