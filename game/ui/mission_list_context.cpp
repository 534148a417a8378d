#include "game/ui/mission_list_context.h"

#include "game/foundation/collection_extensions.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/time_manager.h"

FIELDS(MissionListContext, Missions, RemainDailyResetTime)

void MissionListContext::Initialize() { Listen(TimeManager::Instance()->OnDailyReset, &MissionListContext::Refresh); }

void MissionListContext::Dispose() {
  DisposeAll(Missions);
  WindowContext::Dispose();
}

void MissionListContext::RecreateCells() {
  DisposeAll(Missions);
  Refresh();
}

void MissionListContext::Refresh() {
  if (Missions.Count() == 0) AddCells();
  for (auto& row : Missions) row->Refresh();
  Reorder();
}

void MissionListContext::Reorder() {
  auto place = [this](auto& row) { return std::pair(row->ButtonType.Get(), PlaceOf(*row)); };
  Sort(Missions, [&](auto& one, auto& other) { return place(one) < place(other); });
}

void MissionListContext::InvokeEverySecond() {
  int seconds = DateTimeUtil::WholeSeconds(TimeManager::GetTimeSpanTilDailyReset());
  RemainDailyResetTime.Set(ScriptLocalization::UI_Pass_Mission::DailyMission() + " <sprite=\"Clock\" index=0> " +
                           DateTimeUtil::ToFormattedTime_hhmmss(seconds, ":"));
}
