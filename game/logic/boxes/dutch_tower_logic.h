#pragma once

#include "game/foundation/big_number.h"
#include "game/logic/boxes/collectable_content_logic.h"

// The cold brew tower of one cafe collects what the cafe earns while the player is away.
class DutchTowerLogic : public CollectableContentLogic {
 public:
  BigNumber CoinReward, MouseCoinReward;
  int CashReward = 0;

  explicit DutchTowerLogic(int cafeIndex);
  int MinMinute() override;
  int MaxMinute() override;
  bool IsDutchFull() { return IsElapsedMinuteReachedMax(); }
  void RefreshElapseTimeAndReward() override;
  void GetMultipliedReward(int multiplier) override;
  void RescheduleNotification();  // for the time when it is full
  int PourAway();                 // loses the coins and the cheese, and returns the cash

 protected:
  void GetRewardSuccessfully(int multiplier) override;

 private:
  int DrawCash();  // in rounds; cash that was drawn is kept until it is collected
  void BeginAnew();
  Task<> GrantAfterAd(int multiplier);
  bool HasPassPackage();
  int _cafeIndex;
};
