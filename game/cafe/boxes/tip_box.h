#pragma once

#include "game/cafe/boxes/reward_box.h"

// The jar on the counter: it fills with coins and a little cash, and shakes when it is full.
class TipBox : public RewardBox {
 public:
  BigNumber CoinReward;
  int CashReward = 0;

  TipBox();
  static TipBox* Get() { return static_cast<TipBox*>(Of(ContentType::TipBox)); }  // of this cafe, or none
  int FillSeconds() const override;
  float ElapsedRatio() override;
  void RefreshElapseTimeAndReward() override;
  std::vector<Item> Rewards(int multiplier) const override;
  bool IsCameraTarget() const override { return false; }

 protected:
  void Pay(int multiplier) override;
  void RefreshMesh() override;
  void ShowFullChange() override;
  void ShowOffer() override;
  void OnFocused() override;
  void PlayFocusHaptic() const override {}
};
