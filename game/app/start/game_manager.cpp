/*
 * Reacts to two events, the pausing of the program and a jump of the device's clock. A pause
 * saves; a return and a jump both lead to RefuseWrongClock, which asks the backend and, if the
 * clock is wrong, stops saving and sends the player back to the splash screen.
 */
#include "game/app/start/game_manager.h"

#include "engine/core/device_clock.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/foundation/crash_log.h"
#include "game/logic/offline_timer.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"
#include "game/ui/context_control.h"
#include "texts/Backend.h"

FIELDS(GameManager)

static void SaveBeforeLeaving() {
  // The leave time and the towers' seconds are brought up to date before the save, or it would
  // miss them. The timer may not exist yet, as the player can leave while the game is still
  // loading.
  if (OfflineTimer::HasInstance()) OfflineTimer::Instance()->SaveLeaveTime();
  for (auto tower : Tower::GetAll<RestTower>()) tower->CountSeconds();
  SaveLoadFacade::SaveBeforeLeaving();
}

void GameManager::OnAwake() {
  Listen(Program::OnPaused, &GameManager::OnPause);
  Listen(Clock::OnJumped, &GameManager::CheckClock);
}

void GameManager::OnPause(bool isPaused) {
  if (isPaused) Log::Guard("GameManager", SaveBeforeLeaving);
  // Saving comes before this test, so a repeated pause saves again, but the log entry and the
  // clock check need a real change.
  if (std::exchange(_isPaused, isPaused) == isPaused) return;
  CrashLog::LogCrashReport(fmt::format("OnApplicationPause({})", isPaused ? "True" : "False"), CrashLogLevel::Debug);
  if (!isPaused) CheckClock({});
}

void GameManager::CheckClock(TimeSpan jump) {
  if (BackendManager::IsInitialized()) StartRoutine(RefuseWrongClock(jump));
}

Task<> GameManager::RefuseWrongClock(TimeSpan jump) {
  auto isValid = co_await BackendManager::Instance()->CheckIfTimeGapValid(jump);
  // No answer from the backend counts as valid. The flag is set only on a refusal, and it keeps
  // several checks in flight from opening several popups.
  if (isValid.value_or(true) || std::exchange(_isClockRefused, true)) co_return;
  // Off before the popup opens, so that nothing is saved under the wrong clock while it waits.
  SaveLoadFacade::DisableSave();
  Log::Error("TimeGap is invalid! App must restart!");
  co_await ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::Backend::Adjust_Time(),
                                             .Text = ScriptLocalization::Backend::Adjust_Time_Exp(),
                                             .IsDeadEnd = true});
  SceneControl::GoToSplash();
}
