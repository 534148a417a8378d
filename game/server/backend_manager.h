#pragma once

#include "services/game_server.h"

#include "game/foundation/singleton.h"
#include "game/save/models/post.h"
#include "game/save/transaction_request_processor.h"
#include "game/server/backend_failure_reasons.h"

// How a sign-in ended, with all that follows it.
struct LoginResult {
  BackendCallbackState State = BackendCallbackState::Unknown;
  std::optional<ServerResult> Refusal = {};  // of the sign-in itself
  bool IsSignedIn = false;                   // the server knows the player, even if a later step has failed
};

struct NoticePayload {
  std::string Title, Content, LinkUrl, LinkButtonName;
  DateTime PostingDate;
  Picture Texture;
};

ENUM(ChartName, ChartManager, AttendancePassReward, SeasonalEvent, ShopSellByDate)

// The game's one way to its server. Each job has a source file of its own:
// backend_manager.cpp          the connection and the server's clock
// backend_manager_session.cpp  signing in and out
// backend_manager_faults.cpp   errors that can come with any answer
// backend_manager_charts.cpp   tables that the server publishes
// backend_manager_rows.cpp     save tables and server logs
// backend_manager_posts.cpp    posts that the server sent
// backend_manager_notices.cpp  news for all players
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
  Event<ServerFault> OnFatalFault;  // saving has stopped: the player has to hear why, and the game to end

  static DateTime DateTimeUtcNow();
  static DateTime DateTimeLocalNow();
  static DateTime DateTimePstNow();  // UTC - 8 all year, for events and sales

  // ---- signing in and out. A new sign-in takes the place of a running one, which then never answers.
  Answer<LoginResult> LoginAsGuest();
  Answer<LoginResult> LoginWithBackendToken();  // with the one that the device keeps
  Answer<LoginResult> LoginWithFederation(AccountType type, std::string token);
  Answer<LoginResult> ChangeToFederation(AccountType type, std::string token);  // links the guest's account
  Answer<ServerResult> Logout();                                                // success wipes the preferences, too
  Answer<ServerResult> Withdraw();                                              // likewise
  static std::string UserNickName() { return GameServer::Nickname(); }
  Answer<BackendCallbackState> ChangeNickNameAsync(std::string nickName);

  // ---- charts
  static std::string GetChartName(ChartName name);  // other servers than the live one have their own
  static std::string GetChartNameWithVersion(const std::string& name, int version);
  OrderedMap<std::string, Json> ChartPayloadDict;  // the fetched ones: "rows" holds those of a data table
  Answer<bool> FetchAndCacheCharts();
  Answer<bool> FetchTemporaryCharts(std::set<std::string> names);  // for this run only

  // ---- save tables and server logs
  Answer<SaveResult> SaveTables(std::vector<SavePayload> payloads, bool isAsync);
  Answer<LoadResult> LoadTables(std::vector<std::string> tableNames, bool isAsync);
  Answer<bool> HasRowInTable(std::string tableName);  // fails when the server does not tell
  bool IsSavingOrLoading() const { return _requests->IsProcessing(); }
  void ClearTransactionRequests() { _requests->Dispose(); }
  static void ReportBackendLog(const std::string& logName, int expirationDays, const Json& data);
  static void BackupSaveDataOnBackendLog(const std::string& logName, int expirationDays, Json data = Json::object());

  // ---- posts that the server sent
  Event<> OnNewPostCreated;
  const std::vector<std::shared_ptr<IBackendPost>>& Posts() const { return _posts; }
  Answer<> RefreshPosts(std::vector<PostKind> kinds);
  void ReceivePost(std::shared_ptr<IBackendPost> post, PostReceiveCallback onComplete);
  void ReceiveAllPostsAsync(PostReceiveCallback onComplete);
  bool RemovePost(const std::string& id);  // here only, not on the server

  // ---- notices
  const std::vector<NoticePayload>& Notices() const { return _notices; }
  Answer<> FetchNotices();

 protected:
  void OnAwake() override;
  void OnDestroySingleton() override;

 private:
  using Classifier = BackendCallbackState (*)(const ServerResult&);

  Task<BackendCallbackState> Validate();
  Task<std::optional<bool>> MeasureTimeGap();

  Answer<LoginResult> BeginSession(Reply signIn, Classifier reasonOf, std::string federation = "");
  Task<> RunLogin(Reply signIn, Classifier reasonOf, std::string federation, Answer<LoginResult> answer);
  Task<BackendCallbackState> PrepareSession();
  Task<ServerResult> EndSession(Reply request);
  void OnFault(ServerFault fault);

  Task<bool> LoadCharts();
  Task<bool> LoadChart(std::string name, std::string id, bool isKept);

  Task<> LoadPosts(std::vector<PostKind> kinds);
  Task<> ReceivePosts(std::vector<std::shared_ptr<IBackendPost>> posts, PostReceiveCallback onComplete);
  void AddPosts(PostKind kind, const Json& posts);

  void AddNotices(const Json& rows);
  Task<> LoadNotices();

  Ref<TransactionRequestProcessor> _requests;
  std::vector<std::shared_ptr<IBackendPost>> _posts;
  std::vector<NoticePayload> _notices;
  bool _isReceivingPosts = false;
};
