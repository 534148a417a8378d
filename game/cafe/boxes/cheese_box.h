#pragma once

#include "game/cafe/boxes/reward_box.h"

// A small stage that fills with mouse coins. When it is full its magician steps out, and only then it takes a tap.
class CheeseBox : public RewardBox {
 public:
  BigNumber MouseCoinReward;

  CheeseBox();
  static CheeseBox* Get() { return static_cast<CheeseBox*>(Of(ContentType::Cheese)); }  // of this cafe, or none
  int FillSeconds() const override;
  void RefreshElapseTimeAndReward() override;
  std::vector<Item> Rewards(int multiplier) const override;
  void OnClickObject() override;
  void Enabled() override;

 protected:
  void Pay(int multiplier) override;
  void ShowFullChange() override;
  void OnFocused() override;

 private:
  Task<> StepOutAndWait();
  Task<> Conjure();
  Task<> PlayOnce(std::string timeline);
  void HideMagician();
  SceneObject& Show() const { return *Object().Find("Show"); }
};
