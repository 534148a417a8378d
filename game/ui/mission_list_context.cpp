/*
 * Builds the rows of a mission list when it is first refreshed, then polls them and updates the
 * countdown to the daily reset.
 */
#include "game/ui/mission_list_context.h"

#include "game/foundation/date_time_util.h"
#include "game/logic/time_manager.h"
#include "texts/UI.h"

FIELDS(MissionListContext, Missions, RemainDailyResetTime)

void MissionListContext::Initialize() { Listen(TimeManager::Instance()->OnDailyReset, &MissionListContext::Refresh); }

void MissionListContext::Dispose() {
  DisposeAll(Missions);
  WindowContext::Dispose();
}

void MissionListContext::RecreateCells() {
  DisposeAll(Missions);
  // Refresh must come before Arrange, which sorts by the button states that Refresh sets.
  Refresh();
  Arrange();
}

void MissionListContext::Refresh() {
  // Rows are added while there are none, which is why RecreateCells clears the list first.
  if (Missions.Count() == 0) AddCells();
  for (auto& row : Missions) row->Refresh();
}

void MissionListContext::Arrange() {
  Reorder(Missions, [this](auto& row) { return PlaceOf(row); });
}

void MissionListContext::InvokeEverySecond() {
  for (auto& row : Missions) row->FollowProgress();
  int seconds = DateTimeUtil::WholeSeconds(TimeManager::GetTimeSpanTilDailyReset());
  RemainDailyResetTime.Set(ScriptLocalization::UI_Pass_Mission::DailyMission() + " <sprite=\"Clock\" index=0> " +
                           DateTimeUtil::ToFormattedTime_hhmmss(seconds, ":"));
}
