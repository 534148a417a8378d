/*
 * Copies what a subclass reports about a mission into the properties of its row, and grants the
 * reward when the button is pressed.
 */
#include "game/ui/mission_cell_context.h"

#include "game/ui/collect_effect.h"
#include "game/ui/goal_text.h"

FIELDS(MissionCellContext, Title, IsDailyMission, ProgressText, ProgressRatio, Reward, ButtonType, OpensAt,
       PressGrantButton)

MissionButtonType ButtonTypeOf(bool isGranted, bool isGrantable) {
  // A claimed mission counts as granted even if it still meets its condition.
  if (isGranted) return MissionButtonType::Granted;
  return isGrantable ? MissionButtonType::Grantable : MissionButtonType::Default;
}

void MissionCellContext::Refresh() {
  Title.Set(WithoutOnce(GetTitle()));
  IsDailyMission.Set(GetIsDailyMission());
  ProgressText.Set(GetProgressText());
  ProgressRatio.Set(GetProgressRatio());
  ButtonType.Set(GetButtonType());
  // Reads the button that was set just above, so it must come after it.
  OpensAt.Set(ButtonType.Get() == MissionButtonType::Default ? WhyLocked() : "");
  Reward.Set(GetRewardText());
  OnRefreshed();
}

void MissionCellContext::FollowProgress() {
  // A change in the title or reward alone does not cause a refresh.
  if (ProgressText.Get() != GetProgressText() || ButtonType.Get() != GetButtonType()) Refresh();
}

void MissionCellContext::PressGrantButton() {
  if (ButtonType.Get() != MissionButtonType::Grantable) return;
  if (GetButtonType() != MissionButtonType::Grantable) {  // a new day may have begun since the last refresh
    Refresh();
    return;
  }
  auto reward = GetReward();
  Item::AddItem(reward, _contentType);
  ButtonType.Set(MissionButtonType::Granted);
  // Comes before the event, so that listeners find the claim saved.
  GrantedMissionReward();
  OnMissionRewardGranted.Raise();
  CollectEffect::ExecuteEffect(reward);
}
