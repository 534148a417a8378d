/*
 * Stands between the save system and BackendManager and answers faulty save and load requests at
 * once, with a failed result that carries the reason. Saves and loads go through FindFault, and
 * what passes is moved on to the manager. The search for tables without a row is a coroutine
 * instead and reports its faults by throwing.
 */
#include "game/save/backend_facade.h"

#include "game/foundation/server_clock.h"
#include "game/server/backend_manager.h"

namespace BackendFacade {
namespace {

// An empty text means no fault. The arguments count last, so a malformed request made while
// offline is reported as "Network not connected".
std::string FindFault(bool isValid, const char* faultOfRequest) {
  if (!BackendManager::IsInitialized()) return "Backend SDK not initialized";
  if (!Device::IsOnline()) return "Network not connected";
  return isValid ? "" : faultOfRequest;
}

// The test for an empty list is needed because none_of is true for one.
bool AreValid(const std::vector<std::string>& tableNames) {
  return !tableNames.empty() && std::ranges::none_of(tableNames, &std::string::empty);
}

// The names are taken by value because the coroutine must own them while it is suspended.
Task<std::vector<std::string>> FindTablesWithoutRow(std::vector<std::string> tableNames) {
  if (!Device::IsOnline() || !AreValid(tableNames)) throw std::runtime_error("the tables cannot be looked at");
  std::vector<std::string> missing;
  // Tables are asked one after the other, so the result keeps the order of the names.
  for (auto& name : tableNames)
    if (!co_await BackendManager::Instance()->HasRowInTable(name)) missing.push_back(name);
  co_return missing;
}

}  // namespace

Answer<SaveResult> RemoteSave(bool isAsync, std::vector<SavePayload> payloads) {
  bool isValid = !payloads.empty() && std::ranges::all_of(payloads, [](auto& payload) {
    return !payload.TableName.empty() && payload.DataToSave.is_object();
  });
  auto fault = FindFault(isValid, "Invalid request: SavePayload not valid");
  if (!fault.empty()) return Given(SaveResult{false, fault});
  return BackendManager::Instance()->SaveTables(std::move(payloads), isAsync);
}

Answer<LoadResult> RemoteLoad(bool isAsync, std::vector<std::string> tableNames) {
  auto fault = FindFault(AreValid(tableNames), "Invalid request: tableNames not valid");
  if (!fault.empty()) return Given(LoadResult{false, fault});
  return BackendManager::Instance()->LoadTables(std::move(tableNames), isAsync);
}

Answer<std::vector<std::string>> FilterTableNamesWithoutAnyRow(std::vector<std::string> tableNames) {
  return Begin(FindTablesWithoutRow(std::move(tableNames)));
}

Answer<bool> KeepForSupport(Json rows) {
  constexpr int days = 90;
  return BackendManager::ReportBackendLog("DamagedSave", days, std::move(rows));
}

DateTime GetServerTimeUtc() { return ServerClock::DateTimeUtcNow(); }
std::string GetServerTimeString() { return GetServerTimeUtc().Text(ServerTimeFormat); }

}  // namespace BackendFacade
