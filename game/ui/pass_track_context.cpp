/*
 * Builds the pairs of rewards along a pass from the models its subclass supplies, and handles taps
 * on them. The goal shares its context with a pair in the list, which the tooltip check uses to
 * tell whether it stands on the goal.
 */
#include "game/ui/pass_track_context.h"

#include "game/ui/collect_effect.h"
#include "game/ui/components/guide_behaviours.h"
#include "game/ui/context_around.h"

FIELDS(PassTrackContext, PairedRewardItemContexts, GoalRewardItemContext, IsPaidUser, PassOverallExpRatio,
       LayoutContentNormalizedPosition, IsLayoutContentNormalizedXPositionInRange, RefreshScrollPositionTrigger)
FIELDS(UIPassTooltipConditionChecker, ShowTooltip)

void PassTrackContext::Initialize() {
  MakeRewardItemContexts();
  Listen(LayoutContentNormalizedPosition.OnChanged, &PassTrackContext::OnScrollRectPositionChanged);
}

void PassTrackContext::Dispose() {
  DisposeAll(PairedRewardItemContexts);
  WindowContext::Dispose();
}

void PassTrackContext::MakeRewardItemContexts() {
  // The goal is let go first, because the pair it points to is about to be disposed.
  GoalRewardItemContext.Set(nullptr);
  DisposeAll(PairedRewardItemContexts);
  for (auto model : Pairs()) {
    auto pair = Make<PairedRewardItemContext>(*model);
    Listen(pair->ItemA.Get()->OnSelected, &PassTrackContext::OnRewardSelected);
    Listen(pair->ItemB.Get()->OnSelected, &PassTrackContext::OnRewardSelected);
    PairedRewardItemContexts.Add(pair);
  }
}

void PassTrackContext::RefreshPairs() {
  if (PairedRewardItemContexts.Count() == 0) MakeRewardItemContexts();
  for (auto& pair : PairedRewardItemContexts) pair->Refresh();
}

void PassTrackContext::OnRewardSelected(RewardItemContext* reward, ItemCellContext*) {
  // A tap on one grantable reward claims all that can be claimed, and each item granted gets its
  // own effect.
  if (reward->IsGrantable.Get()) {
    for (auto& item : GrantAllRewards().Items) CollectEffect::ExecuteEffect(item);
  } else if (reward->ItemCellContexts.Count() > 0) {
    // Otherwise the tap shows a name, that of the first item, even if the reward has several.
    reward->OnRewardNameRequested.Raise(reward->ItemCellContexts[0]->Item->ToLongString());
  }
}

void UIPassTooltipConditionChecker::ShowTooltip(std::string text) {
  auto track = ContextAround<PassTrackContext>(Object());
  bool isPinned = track && track->IsLayoutContentNormalizedXPositionInRange.Get() &&
                  track->GoalRewardItemContext.Get() == ContextAround<PairedRewardItemContext>(Object());
  // While the goal is pinned, its copy inside the scrolling list stays silent and the pinned one,
  // which has no Scroll above it, shows the tooltip.
  if (!isPinned || !Object().GetAbove<Scroll>()) Object().Get<UITooltip>()->Show(std::move(text));
}
