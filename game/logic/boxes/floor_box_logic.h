#pragma once

#include "game/app/services/ad_manager.h"
#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"

// A box in one cafe that fills over time, even while the game is closed, and pays when it is full.
class FloorBoxLogic : public FeatureLogic {
 public:
  Event<> OnTimerSet;                           // it was emptied, or filled at once
  Event<const std::vector<Item>&> OnGetReward;  // what it has paid
  bool IsFreeAd = false;                        // the next reward for an ad needs no ad

  virtual int FillSeconds() const = 0;  // from empty to full
  float ElapsedRatio();                 // from 0 to 1 (full)
  bool IsFull() { return ElapsedRatio() >= 1; }
  DateTime FullAt();
  void ForceFill();

 protected:
  FloorBoxLogic(const std::string& timerKey, int cafeIndex, AdEntryPoint adEntryPoint);
  virtual bool CanFill() { return true; }
  virtual void Grant(const std::vector<Item>& rewards) = 0;  // the box has already been emptied
  void Pay(const std::vector<Item>& rewards);
  void PayForAd(std::vector<Item> rewards);

  const int _cafeIndex;
  Routine _watchingAd;  // while it runs, a second tap does nothing

 private:
  Task<> PayAfterAd(std::vector<Item> rewards);
  void SetTimer(int passedSeconds);

  const std::string _timerKey;
  const AdEntryPoint _adEntryPoint;
};
