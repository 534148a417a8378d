#pragma once

#include "game/ui/pass_track_context.h"

// The track of the current cafe's pass, from top to bottom. Its goal is the last level.
class PassRewardContext : public PassTrackContext {
 public:
  Property<bool> IsPassRewardGrantable;
  Property<std::string> PassPaidPrice, PassPaidCoreRewardDescription;

  void Initialize() override;
  void Refresh();
  void RefreshScrollPosition();  // to the current level
  void PurchasePass();
  static int ProductPassPackageIndex();

 private:
  std::vector<PairedRewardItemModel*> Pairs() const override;
  GrantResult GrantAllRewards() override;
  void OnScrollRectPositionChanged(vec2 position) override;

  void RefreshOverallExpRatio();
  static int CalculateRewardableCellIndex();
};
