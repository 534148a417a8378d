/*
 * Decides when the save tables are written and whether the server is included; SaveDataController
 * does the writing. Save and SaveAtEndOfFrame work only while saving is enabled. At the end of a
 * frame, a critical change takes the dirty tables to the server, and other changes go to the
 * device alone. A critical change that cannot be sent yet is remembered in a flag across frames.
 */
#include "game/save/save_load_facade.h"

#include "game/app/release_settings.h"
#include "game/foundation/crash_log.h"
#include "game/foundation/hashed_preferences.h"
#include "game/foundation/server_clock.h"
#include "game/save/saved_moments.h"
#include "game/save/unknown_gifts.h"
#include "game/server/backend_extension.h"
#include "game/server/backend_manager.h"

namespace SaveLoadFacade {
namespace {
Static<bool> s_isSavable;
Static<bool> s_isServerBehind;  // a critical change is missing there
Static<bool> s_waitsForServer;

Task<bool> Initialize(SaveQuestions ask) {
  try {
    co_return co_await SaveDataController::Instance()->Initialize(ask);
  } catch (const std::exception& error) {
    // A failed load is logged and ends as false, so the caller needs no handler of its own.
    CrashLog::LogCrashReportException(fmt::format("[SaveLoadFacade] {}", error.what()));
  }
  co_return false;
}

Task<bool> DeleteRows() {
  if (ReleaseSettings::TargetServer() == TargetServer::LIVE) co_return false;
  bool isDone = true;
  for (auto name : EnumValues<SaveDataName>()) {
    auto result = co_await BackendManager::Instance()->DeleteRow(EnumName(name));
    // A row that was never there counts as deleted.
    bool isGone = result.IsSuccess || BackendExtension::IsGameInfoNotFound(result);
    isDone &= isGone;
    auto model = SaveDataController::Instance()->GetModel(name);
    if (!isGone || !model) continue;
    model->RowInDate.clear();  // if the game continues after all, its next save creates a new row
    model->IsRemoteDirty = true;
  }
  co_return isDone;
}
}  // namespace

Answer<bool> InitializeController(SaveQuestions ask) { return Begin(Initialize(ask)); }

void Dispose() {
  SaveDataController::Instance()->Dispose();
  *s_isServerBehind = *s_waitsForServer = false;
}

bool IsSavable() { return *s_isSavable; }
void EnableSave() { *s_isSavable = !BackendManager::Instance()->HasFatalFault; }
void DisableSave() { *s_isSavable = false; }

Answer<SaveResult> Save(bool isRemote, bool isAsync, const Names& names) {
  if (!IsSavable()) return Given(SaveResult{false, "Save not available now"});
  // After a fatal fault the device copy is still written, but the answer is a failure, because the
  // caller asked for the server.
  bool isServerLost = isRemote && BackendManager::Instance()->HasFatalFault;
  auto saved = SaveDataController::Instance()->SaveIfDirty(isRemote && !isServerLost, isAsync, names);
  return isServerLost ? Given(SaveResult{false, "Saved on the device only"}) : saved;
}
// Unlike Save, this does not check IsSavable.
Answer<SaveResult> Backup(bool isRemote, bool isAsync, const Names& names) {
  return SaveDataController::Instance()->Backup(isRemote, isAsync, names);
}

// Waits only for the changes made before the call: if the count is 7 now, it ends once the server
// has 7, even if the table has reached 9. Returns false if the table is gone by then.
Task<bool> UntilServerHas(Ref<SaveDataModel> table) {
  auto changes = table->ChangeCount;
  co_await Until([=] { return !table || SaveDataController::Instance()->ChangesOnServer(*table) >= changes; });
  co_return bool(table);
}

void SaveAtEndOfFrame() {
  auto controller = SaveDataController::Instance();
  if (!IsSavable() || !controller->IsInitialized()) return;
  *s_isServerBehind |= controller->HasCriticalChanges();
  // While offline the flag stays set, so a later frame sends the change even if nothing new has
  // happened in it.
  if (*s_isServerBehind && Device::IsOnline() && !BackendManager::Instance()->HasFatalFault) {
    *s_isServerBehind = false;
    // The request for a synchronous save is used up here and lasts for one server save.
    controller->SaveIfDirty(true, !std::exchange(*s_waitsForServer, false));
  } else if (controller->HasCriticalChanges() || controller->HasTrivialChanges()) {
    controller->LocalSaveChanges();
  } else {
    return;
  }
  // Comes last, since it forgets the changes that the choice above depends on.
  controller->SettleChanges();
}

void SaveBeforeLeaving() {
  if (!IsSavable()) return;
  Save(true, false);
  BackendManager::Instance()->SendNow();
}

void RequestSyncSaveForChangesOfThisFrame() { *s_waitsForServer = true; }

Answer<> ResolveTo(SaveDataController::Models models) {
  return SaveDataController::Instance()->ResolveTo(std::move(models));
}

// The two adjustments come first, so that the tables calculate their unstored values from the
// adjusted ones.
void CalculateAll() {
  SavedMoments::FitTo(ServerClock::DateTimeUtcNow());
  UnknownGifts::TakeOutOfSave();
  for (auto& model : SaveDataController::Instance()->GetAllModels()) model->CalculateOnInitialize();
}

std::string GetAllSaveDataAsJson() {
  auto all = Json::object();
  for (auto name : EnumValues<SaveDataName>()) {
    // Parsing does not throw here: a missing or unreadable text is no object, and its table is
    // left out.
    auto table = Json::parse(HashedPreferences::GetString(EnumName(name)), nullptr, false);
    if (table.is_object()) all[EnumName(name)] = table;
  }
  return all.dump();
}

Answer<bool> DeleteRemoteSaveData() { return Begin(DeleteRows()); }

}  // namespace SaveLoadFacade
