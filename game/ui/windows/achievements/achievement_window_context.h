/*
 * Holds the state shown by the list of achievements and the ways out of it. The back button and
 * the closing of the list share CloseAchievementWindow, so both lead to the same place. The clock
 * belongs to one showing: OnShowing starts it and OnHiding stops it.
 */
#pragma once

#include "game/ui/context_control.h"
#include "game/ui/window_context.h"
#include "game/ui/windows/achievements/achievement_cell_context.h"

// The app that lists the achievements.
class AchievementWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Collection<AchievementCellContext> Missions;
  Property<std::string> TotalProgressText;
  Property<float> TotalProgressRatio;
  Property<bool> IsLevelUpWindowSkip, IsSkipButtonVisible;
  // Change it through SetClickedInMiniroom, which also adds or removes the listener on the phone.
  bool IsClickedInMiniroom = false;  // closing leads back there

  void Initialize() override;
  void Dispose() override;
  void Refresh();

  void ToggleSkipCheckMark() { IsLevelUpWindowSkip.Set(!IsLevelUpWindowSkip.Get()); }
  // Without a mini-room the skip button is hidden and this is false, whatever the check mark says.
  bool CelebratesClaims() const { return IsSkipButtonVisible.Get() && !IsLevelUpWindowSkip.Get(); }

  void SetClickedInMiniroom(bool isClickedInMiniroom);
  void CloseAchievementWindow();
  void OnBackRequested() override { CloseAchievementWindow(); }

 private:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }
  void OnCurrentWindowChanged(WindowName window);
  void RecreateCells();
  void Arrange();
  void FollowProgress();
  void RefreshTotal();

  // The row with the ad comes back some time after each ad.
  static bool IsAdDue();
  bool HasAdCell() const;
  void CreateAdCell();
  void DeleteAdCell();

  Routine _clock;
};
