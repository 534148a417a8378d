#pragma once

#include "game/ui/windows/boxes/collect_popup_context.h"

class RewardBox;

// The popup of a box with a reward. If the cafe does not have that box, it keeps showing the last state.
class RewardBoxWindowContext : public CollectPopupContext {
 public:
  Property<bool> IsFull;
  Property<std::string> MouseCoinReward;  // empty for a box without cheese
  Property<bool> IsAdPromotionActive;     // the shop offers to remove ads

  void Refresh();
  void GetReward() override;
  void GetRewardWithAd() override;
  void OpenShopRemoveAdProduct();

 protected:
  virtual RewardBox* Box() const = 0;
  void OnShowing() override { Refresh(); }
  std::vector<Item> RewardsTimes(int multiplier) const override;
  void RefreshRewards() override;
};

// It also opens while the box is filling, and shows how long that takes.
class TipBoxWindowContext : public RewardBoxWindowContext {
 public:
  Property<float> SliderValue;
  Property<DateTime> FullAt;
  void Initialize() override;

 protected:
  RewardBox* Box() const override;
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_filling); }

 private:
  void RefreshFilling();
  Routine _filling;
};

class CheeseBoxWindowContext : public RewardBoxWindowContext {
 public:
  Dictionary FillingParams;  // the minutes that it takes
  void Initialize() override;

 protected:
  RewardBox* Box() const override;
};
