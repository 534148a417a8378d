#include "game/app/start/new_day.h"

#include "game/app/services/iap_controller.h"
#include "game/app/services/remote_config_util.h"
#include "game/data/deeds.h"
#include "game/foundation/coroutine_helper.h"
#include "game/logic/game_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/mentoring/mentoring_logic.h"
#include "game/server/backend_manager.h"

void NewDay::OnAwake() { Listen(TimeManager::Instance()->OnDailyReset, &NewDay::Begin); }

void NewDay::Begin() {
  Tell(Deed::DropBy);
  StartRoutine("Mentoring", MeetOthers());
  auto fetchCalendar = [] { return BackendManager::Instance()->FetchAndCacheCharts(); };
  StartRoutine("Calendar", CoroutineHelper::AskUntilItComes(fetchCalendar));  // a waking device is still offline
  BackendManager::Instance()->RenewNotices();
  BackendManager::Instance()->RefreshPosts({PostKind::Admin, PostKind::Coupon});
  RemoteConfigInitializer::ExecuteTask();
  IAPController::Instance()->InitializePurchasing();  // grants purchases that have not arrived yet
}

// First the player's apprentices get their points for this day, then the player's own mentor is asked.
Task<> NewDay::MeetOthers() {
  co_await CoroutineHelper::AskUntilItComes(&BackendManager::NoteVisit);
  GameLogic::Mentoring().Renew();
}
