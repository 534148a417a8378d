/*
 * Holds the state of the attendance window in three groups: the days, the streak and the loyalty
 * card. Properties keep a value that can be read at any time, while the triggers start one
 * movement of a bar or of the list. RefreshBars takes its day and its streak from the properties,
 * so they must be filled before it runs.
 */
#pragma once

#include "game/ui/context_control.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/window_context.h"

// The card of daily presents, the streak of three days, and above them the loyalty card with its stamps.
class AttendanceWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Collection<ResourceItemTypeCellContext> ResourceItemCells;

  // The days.
  Collection<PairedRewardItemContext> PairedRewardItemContexts;
  Property<int> CurrentDayNum;  // from 0
  Property<std::string> DayText, PaidPassProductPriceString;
  Property<bool> HasGrantableReward, IsPaidUser;
  // Carries the share of the days reached, today included.
  Event<float> UpdateAttendanceRewardProgressbarTrigger;
  // Carries 0, 3, 4 or 7, as chosen by CalculateRewardableCellIndex.
  Event<int> RefreshScrollPositionTrigger;

  // Days in a row.
  Property<std::shared_ptr<RewardItemContext>> ConsecutiveAttendanceCompletionRewardItemContext;
  Property<int> ConsecutiveAttendanceCountOfThisTerm, ConsecutiveAttendanceCompletionCount;
  Property<bool> HasGrantableRewardForConsecutiveAttendance;
  // Carries one of four fixed marks from 0 to 1, not an even share of the streak.
  Event<float> UpdateConsecutiveAttendanceRewardProgressbarTrigger;

  // The loyalty card.
  Collection<BoolContext> Stamps;
  Collection<ItemCellContext> StampRewards;
  Property<int> ConsecutiveAttendanceStampCountOfThisTerm;
  Property<bool> IsStampViewActive, HasGrantableRewardForConsecutiveAttendanceStamp;

  void Initialize() override;
  void Dispose() override;

  void PressCloseButton();
  void OnBackRequested() override { PressCloseButton(); }
  void PressOpenStampViewButton() { IsStampViewActive.Set(true); }
  void PressReceiveRewardForConsecutiveAttendanceStampCompletionButton();
  void PressPurchaseAttendanceProduct();

 private:
  void OnShowing() override;
  void OnShown() override;
  void OnNewDay();
  void WelcomeBack();
  void OnRewardSelected(RewardItemContext* reward, ItemCellContext* cell);

  void MakeRewardItemContexts();
  void ClearRewardItemContexts();
  void Refresh();
  // Disposes and remakes the stamps and their rewards on each call, so don't hold on to one of
  // them.
  void RefreshStamps();
  void RefreshBars();
  int CalculateRewardableCellIndex() const;
};
