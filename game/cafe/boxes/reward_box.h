#pragma once

#include "game/app/services/ad_manager.h"
#include "game/cafe/boxes/floor_box.h"
#include "game/data/items/item.h"

// A box that pays when it is full: once, or many times for an ad. Who takes it plainly gets a better offer the next
// time. What it pays follows the cafe's income, not the time that it has waited.
class RewardBox : public FloorBox {
 public:
  Event<> OnGetReward;
  bool IsFreeAd = false;  // the next multiplied payout needs no ad

  int ElapsedSecond();  // at most until it was full
  float ElapsedRatio() override;
  virtual void RefreshElapseTimeAndReward() = 0;
  virtual std::vector<Item> Rewards(int multiplier) const = 0;  // as last refreshed

  // Only a full box pays.
  void GetReward();
  void GetMultipliedReward();  // the offer falls back at once, also when the ad fails

  int GetAdRewardMultiplier() const;
  int AdRewardStep() const { return _adRewardStep; }  // 0 for the first offer
  void AddAdRewardMultiplier();

  // For stories.
  void SetFreeAd() { IsFreeAd = true; }
  void ForceFill();

 protected:
  RewardBox(std::string timerKey, AdEntryPoint adEntryPoint);
  virtual void Pay(int multiplier) = 0;  // grants and counts; the box is empty already
  virtual void ShowOffer() {}            // the multiplier has changed

 private:
  std::string TimerKey() const;
  Task<> PayAfterAd(int multiplier);
  void GetRewardSuccessfully(int multiplier);
  void LetRewardsFly(const std::vector<Item>& rewards);

  std::string _timerKey;  // without the cafe
  AdEntryPoint _adEntryPoint;
  int _adRewardStep = 0;
  Routine _watchingAd;
};
