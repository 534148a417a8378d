#include "game/save/save_data_controller.h"
#include "game/server/backend_manager.h"

Answer<SaveResult> BackendManager::SaveTables(std::vector<SavePayload> payloads, bool isAsync) {
  return _requests->Save(std::move(payloads), isAsync);
}

Answer<LoadResult> BackendManager::LoadTables(std::vector<std::string> tableNames, bool isAsync) {
  return _requests->Load(std::move(tableNames), isAsync);
}

namespace {
Task<bool> LookForRow(std::string tableName) {
  auto result = co_await GameServer::Rows(tableName, {}, 1);
  if (!result.IsSuccess) throw std::runtime_error(tableName + " cannot be read");
  co_return !result.Data["rows"].empty();
}
}  // namespace
Answer<bool> BackendManager::HasRowInTable(std::string tableName) { return Begin(LookForRow(std::move(tableName))); }

void BackendManager::ReportBackendLog(const std::string& logName, int expirationDays, const Json& data) {
  if (IsBackendLoggedIn()) GameServer::Record(logName, data, std::clamp(expirationDays, 1, 90));
}

void BackendManager::BackupSaveDataOnBackendLog(const std::string& logName, int expirationDays, Json data) {
  for (auto& model : SaveDataController::Instance()->GetAllModels())
    data["l_" + EnumName(model->TableName())] = model->ToParam().dump();
  ReportBackendLog(logName, expirationDays, data);
}
