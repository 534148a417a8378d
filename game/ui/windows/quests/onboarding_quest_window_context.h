#pragma once

#include "game/ui/window_context.h"
#include "game/ui/windows/quests/onboarding_quest_cell_context.h"

ENUM(OnboardingDay, FirstDay, SecondDay, ThirdDay)

// The missions of the first three days, one day at a time. The window remembers the chosen day.
class OnboardingQuestWindowContext : public WindowContext {
 public:
  using WindowType = OnboardingDay;

  Property<OnboardingDay> DayType;
  Property<float> FirstDayButtonHeight, SecondDayButtonHeight, ThirdDayButtonHeight;
  Property<std::string> SubTitleText, PromotionText, TotalQuestMissionProgressText;
  Property<bool> IsLocked;
  Property<DateTime> RemainTime;  // when a locked day opens

  Collection<OnboardingQuestCellContext> Missions;
  Event<> OnListOpened;  // scrolls back to the top
  Property<bool> IsFinalRewardGrantable;
  Property<std::shared_ptr<OnboardingQuestFinalRewardContext>> OnboardingQuestFinalReward;

  void Initialize() override;
  void Dispose() override;
  void Refresh();

  void PressFirstDayButton() { SelectDay(OnboardingDay::FirstDay); }
  void PressSecondDayButton() { SelectDay(OnboardingDay::SecondDay); }
  void PressThirdDayButton() { SelectDay(OnboardingDay::ThirdDay); }
  void PressCancelButton();
  float GetButtonHeight(OnboardingDay day) const;

 protected:
  void OnShowing() override;
  void OnHiding() override { StopRoutines(); }

 private:
  int Day() const { return static_cast<int>(DayType.Get()) + 1; }
  void SelectDay(OnboardingDay day);
  void RecreateCells();
  void ShowFromTop();
  void FollowProgress();
  void RefreshHeader();
  void RefreshFinalReward();
};
