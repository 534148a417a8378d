#pragma once

#include "game/logic/grant_result.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/window_context.h"

// The levels of a cafe's or season's pass, with a goal that stays visible while the list scrolls.
class PassTrackContext : public WindowContext {
 public:
  Collection<PairedRewardItemContext> PairedRewardItemContexts;
  Property<std::shared_ptr<PairedRewardItemContext>> GoalRewardItemContext;
  Property<bool> IsPaidUser;
  Property<float> PassOverallExpRatio;  // of the bar along the track

  Property<vec2> LayoutContentNormalizedPosition{vec2(0, 1)};       // the list sets it, too
  Property<bool> IsLayoutContentNormalizedXPositionInRange = true;  // not at the end, where the goal is in the list
  Event<int> RefreshScrollPositionTrigger;

  void Initialize() override;
  void Dispose() override;

 protected:
  void MakeRewardItemContexts();
  void RefreshPairs();

  virtual std::vector<PairedRewardItemModel*> Pairs() const = 0;
  virtual GrantResult GrantAllRewards() = 0;
  virtual void OnScrollRectPositionChanged(vec2 position) = 0;

 private:
  void OnRewardSelected(RewardItemContext* reward, ItemCellContext* cell);
};

// Decides whether the UITooltip on the same object may show. A pinned goal is in the list, too, but has one tooltip
// only.
class UIPassTooltipConditionChecker : public Component {
 public:
  void ShowTooltip(std::string text);
};
