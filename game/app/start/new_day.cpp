#include "game/app/start/new_day.h"

#include "game/data/deeds.h"
#include "game/foundation/coroutine_helper.h"
#include "game/logic/time_manager.h"
#include "game/server/backend_manager.h"

void NewDay::OnAwake() { Listen(TimeManager::Instance()->OnDailyReset, &NewDay::Begin); }

void NewDay::Begin() {
  Tell(Deed::DropBy);
  StartRoutine("Calendar",
               CoroutineHelper::AskUntilItComes([] { return BackendManager::Instance()->FetchAndCacheCharts(); }));
}
