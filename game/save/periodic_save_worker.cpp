/*
 * Runs two endless routines: one saves and ticks the transaction processor each frame, the other
 * adds up play time and makes the rarer full save. Initialize has to set the processor before it
 * starts them, because the frame routine uses it.
 */
#include "game/save/periodic_save_worker.h"

#include "game/foundation/server_clock.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"

void PeriodicSaveWorker::Initialize(TransactionRequestProcessor& processor) {
  _processor = processor;
  StartRoutine("EndOfFrame", SaveEveryFrame());
  StartRoutine("Safety", SaveForSafety());
}

Task<> PeriodicSaveWorker::SaveEveryFrame() {
  for (;;) {
    co_await EndOfFrame();
    // Saving and ticking are guarded apart, so that a failed save does not cost the processor its
    // tick.
    Log::Guard("PeriodicSaveWorker", SaveLoadFacade::SaveAtEndOfFrame);
    Log::Guard("PeriodicSaveWorker", [this] { _processor->Tick(); });
  }
}

Task<> PeriodicSaveWorker::SaveForSafety() {
  constexpr auto interval = std::chrono::minutes(10);
  constexpr int lookSeconds = 15;
  for (auto last = ServerClock::DateTimeUtcNow();;) {
    co_await Seconds(lookSeconds);
    bool isPlaying = SaveLoadFacade::IsSavable() && !BackendManager::Instance()->HasFatalFault;
    if (auto user = Saved::User(); user && isPlaying) user->AddSecondsPlayed(lookSeconds);
    auto now = ServerClock::DateTimeUtcNow();
    // If the clock goes back an hour, the difference of 60 minutes saves at once and restarts the
    // interval; a signed one would block saving for over an hour.
    if (std::chrono::abs(now - last) < interval) continue;  // the clock may have been put back
    last = now;
    Log::Guard("PeriodicSaveWorker", [] { SaveLoadFacade::Save(true, true); });
  }
}
