#pragma once

#include "game/ui/pass_track_context.h"
#include "game/ui/windows/seasons/seasonal_limited_reward_mission_cell_context.h"

// The pass of the current season, from left to right, and below it the season's drinks. Its goal is the next
// highlighted level that is not visible yet.
class DiceGamePassWindowContext : public PassTrackContext {
 public:
  Collection<SeasonalLimitedRewardMissionCellContext> LimitedRewardCells;
  Property<std::string> PassProductText;

  void Dispose() override;
  void Refresh();
  void PressBuyPassPackage();
  void PressCancelButton();
  static int ShopSeasonPackageIndex();

 private:
  void OnFocus() override { Refresh(); }
  void OnShown() override { RefreshScrollPositionTrigger.Raise(CalculateRewardableCellIndex()); }

  std::vector<PairedRewardItemModel*> Pairs() const override;
  GrantResult GrantAllRewards() override;
  void OnScrollRectPositionChanged(vec2 position) override;

  void MakeLimitedRewardContexts();
  void RefreshOverallExpRatio();
  static int CalculateRewardableCellIndex();
};
