#pragma once

#include "services/game_server.h"

#include "game/foundation/singleton.h"
#include "game/save/models/post.h"
#include "game/save/transaction_request_processor.h"
#include "game/server/backend_failure_reasons.h"

// A table that the server publishes: its "rows" are those of a data table.
struct ChartPayload {
  engine::Json Json;
};

// The game's one way to its server. Each job has a source file of its own:
// backend_manager.cpp         the connection and the server's clock
// backend_manager_rows.cpp    save tables and server logs
// backend_manager_posts.cpp   posts that the server sent
class BackendManager : public Singleton<BackendManager> {
 public:
  // ---- the connection and the clock
  static bool IsInitialized();
  static bool IsBackendLoggedIn();  // with a nickname
  static std::string UID();         // of the player who is signed in, else empty
  // Why the player cannot go on, if the server, the clock or the version does not allow it.
  Answer<BackendCallbackState> ValidateBackendStatus();
  // Measures how far the device's clock is from the server's; none when the server does not answer.
  Answer<std::optional<bool>> CheckIfTimeGapValid();
  Answer<bool> CheckServer();

  static DateTime DateTimeUtcNow(), DateTimeLocalNow();
  static DateTime DateTimePstNow();  // UTC - 8 all year, for events and sales

  // ---- charts
  OrderedMap<std::string, ChartPayload> ChartPayloadDict;  // the fetched ones, by name

  // ---- save tables and server logs
  Answer<SaveResult> SaveTables(std::vector<SavePayload> payloads, bool isAsync);
  Answer<LoadResult> LoadTables(std::vector<std::string> tableNames, bool isAsync);
  Answer<bool> HasRowInTable(std::string tableName);  // fails when the server does not tell
  bool IsSavingOrLoading() const { return _requests->IsProcessing(); }
  void ClearTransactionRequests() { _requests->Dispose(); }
  static void ReportBackendLog(const std::string& logName, int expirationDays, const Json& data);
  static void BackupSaveDataOnBackendLog(const std::string& logName, int expirationDays, Json data = Json::object());

  // ---- posts that the server sent
  const std::vector<std::shared_ptr<IBackendPost>>& Posts() const { return _posts; }
  Answer<> RefreshPosts(std::vector<PostKind> kinds);
  void ReceiveAllPostsAsync(PostReceiveCallback onComplete);
  bool RemovePost(const std::string& id);  // here only, not on the server

 protected:
  void OnAwake() override;
  void OnDestroySingleton() override;

 private:
  Task<BackendCallbackState> Validate();
  Task<std::optional<bool>> MeasureTimeGap();

  Ref<TransactionRequestProcessor> _requests;
  std::vector<std::shared_ptr<IBackendPost>> _posts;
};
