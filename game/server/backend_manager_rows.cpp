/*
 * Hands table saves and loads to the request queue, while single rows are read and deleted
 * directly on the server. The rest builds log records, which can carry copies of the device's and
 * the server's save data, and sends them.
 */
#include "game/save/save_data_controller.h"
#include "game/server/backend_manager.h"

Answer<SaveResult> BackendManager::SaveTables(std::vector<SavePayload> payloads, bool isAsync) {
  return _requests->Save(std::move(payloads), isAsync);
}

Answer<LoadResult> BackendManager::LoadTables(std::vector<std::string> tableNames, bool isAsync) {
  return _requests->Load(std::move(tableNames), isAsync);
}

Reply BackendManager::TryFetchRow(const std::string& tableName, int limit) {
  return GameServer::Rows(tableName, {}, limit);
}

Reply BackendManager::DeleteRow(const std::string& tableName, const std::string& rowInDate) {
  return GameServer::Delete({.Table = tableName, .RowId = rowInDate});
}

namespace {
Task<bool> LookForRow(std::string tableName) {
  auto result = co_await BackendManager::Instance()->TryFetchRow(tableName);
  // A failed read throws, so that it cannot be mistaken for a table without rows.
  if (!result.IsSuccess) throw std::runtime_error(tableName + " cannot be read");
  co_return !result.Data["rows"].empty();
}
}  // namespace
Answer<bool> BackendManager::HasRowInTable(std::string tableName) { return Begin(LookForRow(std::move(tableName))); }

namespace {
Task<bool> SendLog(std::string logName, int expirationDays, Json data) {
  if (!BackendManager::IsBackendLoggedIn()) co_return false;
  // The lifetime is kept within 1 to 90 days: 0 becomes 1, and 365 becomes 90.
  co_return (co_await GameServer::Record(logName, data, std::clamp(expirationDays, 1, 90))).IsSuccess;
}
}  // namespace
Answer<bool> BackendManager::ReportBackendLog(std::string logName, int expirationDays, Json data) {
  return Begin(SendLog(std::move(logName), expirationDays, std::move(data)));
}

Json BackendManager::MakeBackendLogParamOfLocal(Json data) {
  for (auto& model : SaveDataController::Instance()->GetAllModels())
    Log::Guard("BackendManager", [&] { data["l_" + EnumName(model->TableName())] = model->ToParam().dump(); });
  return data;
}

Json BackendManager::MakeBackendLogParamOfRemote(const OrderedMap<std::string, Json>& rows, Json data) {
  // The prefix differs from the "l_" of the local copies, so one record can hold both versions of
  // the same table side by side.
  for (auto& [tableName, row] : rows) Log::Guard("BackendManager", [&] { data["r_" + tableName] = row.dump(); });
  return data;
}

void BackendManager::BackupSaveDataOnBackendLog(const std::string& logName, int expirationDays, Json data) {
  // The models are turned into text before the sending starts, so later changes in the game do not
  // alter the backup. The answer is dropped, so the caller does not learn of a failure.
  ReportBackendLog(logName, expirationDays, MakeBackendLogParamOfLocal(std::move(data)));
}
