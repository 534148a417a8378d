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
  Picture Texture;  // may be none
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
  static std::string UID();         // the short id of the player who is signed in, else empty
  static std::string UUID();        // the long one, once the sign-in has got that far
  // Why the player cannot go on, if the server, the clock or the version does not allow it.
  Answer<BackendCallbackState> ValidateBackendStatus();
  // Measures how far the device's clock is from the server's; none when the server does not answer. Until then the
  // game's time goes on without the jump that the device's clock may just have made.
  Answer<std::optional<bool>> CheckIfTimeGapValid(TimeSpan jump = {});
  Answer<bool> CheckServer();
  Event<ServerFault> OnFatalFault;  // the server keeps no more: the player has to hear why, and the game to end
  bool HasFatalFault = false;

  // Asked of the server itself; without its answer, ServerClock::DateTimeUtcNow.
  static Answer<std::string> GetServerTimeUtcString();
  static Answer<DateTime> GetServerTimeUtc();

  // ---- signing in and out. A new sign-in takes the place of a running one, which then never answers.
  Answer<LoginResult> LoginAsGuest();
  Answer<LoginResult> LoginWithBackendToken();  // with the one that the device keeps
  Answer<LoginResult> LoginWithFederation(AccountType type, std::string token);
  // Links the guest's account. Taking over: also if the platform's account has a game, which is lost then.
  Answer<LoginResult> ChangeToFederation(AccountType type, std::string token, bool isTakingOver = false);
  Answer<ServerResult> Logout();    // success wipes the preferences, too
  Answer<ServerResult> Withdraw();  // likewise
  static std::string UserNickName() { return GameServer::Nickname(); }
  static std::string GuestNickName() { return "GUEST#" + UID(); }  // until the player chooses another
  Answer<BackendCallbackState> ChangeNickNameAsync(std::string nickName);

  // ---- charts
  static std::string GetChartName(ChartName name);  // other servers than the live one have their own
  static std::string GetChartNameWithVersion(const std::string& name, int version);
  OrderedMap<std::string, Json> ChartPayloadDict;  // the fetched ones: "rows" holds those of a data table
  Answer<bool> FetchAndCacheCharts();
  Event<> OnChartsFetched;                                         // also while the game runs: their dates go on
  Answer<bool> FetchTemporaryCharts(std::set<std::string> names);  // for this run only
  void ClearCharts();

  // ---- save tables and server logs
  Answer<SaveResult> SaveTables(std::vector<SavePayload> payloads, bool isAsync);
  Answer<LoadResult> LoadTables(std::vector<std::string> tableNames, bool isAsync);
  Reply TryFetchRow(const std::string& tableName, int limit = 1);                    // the player's own "rows", 1 to 10
  Reply DeleteRow(const std::string& tableName, const std::string& rowInDate = "");  // without an id, all of them
  Answer<bool> HasRowInTable(std::string tableName);  // fails when the server does not tell
  bool IsSavingOrLoading() const { return _requests->IsProcessing(); }
  void SendNow() { _requests->SendNow(); }  // without a further frame
  void ClearTransactionRequests() { _requests->Dispose(); }
  static Answer<bool> ReportBackendLog(std::string logName, int expirationDays, Json data);  // whether it is there
  // These add each table to the data: the device's as "l_" and its name, the server's rows as "r_" and theirs.
  static Json MakeBackendLogParamOfLocal(Json data = Json::object());
  static Json MakeBackendLogParamOfRemote(const OrderedMap<std::string, Json>& rows, Json data = Json::object());
  static void BackupSaveDataOnBackendLog(const std::string& logName, int expirationDays, Json data = Json::object());

  // ---- posts that the server sent
  Event<NewPost> OnNewPostCreated;  // nothing is fetched for it
  bool IsFetchingPost = false, IsProcessingPost = false;
  bool IsFetchPostAvailable() const;
  bool HasReceivablePost() const;
  const std::vector<std::shared_ptr<IBackendPost>>& Posts() const { return _posts; }
  Answer<> RefreshPosts(std::vector<PostKind> kinds);  // asks until they have come
  void ReceivePost(std::shared_ptr<IBackendPost> post, PostReceiveCallback onComplete);
  void ReceiveAllPostsAsync(PostReceiveCallback onComplete);
  Answer<bool> ConfirmPost(std::string id);  // the server offers a received post until it has heard this
  bool RemovePost(const std::string& id);    // here only, not on the server
  void ClearPosts();

  // ---- notices
  const std::vector<NoticePayload>& Notices() const { return _notices; }
  Answer<bool> FetchNotices();  // false: the server does not answer
  void RenewNotices();          // asks until they have come
  Event<> OnNoticesFetched;

 protected:
  void OnAwake() override;
  void OnDestroySingleton() override;

 private:
  using Classifier = BackendCallbackState (*)(const ServerResult&);

  Task<BackendCallbackState> Validate();
  Task<BackendCallbackState> CheckClock();
  Task<BackendCallbackState> CheckVersion();
  Task<std::optional<bool>> MeasureTimeGap(TimeSpan jump);

  Answer<LoginResult> BeginSession(Reply signIn, Classifier reasonOf, std::string federation = "");
  Task<> RunLogin(Reply signIn, Classifier reasonOf, std::string federation, Answer<LoginResult> answer);
  Task<BackendCallbackState> PrepareSession();
  Task<ServerResult> EndSession(Reply request);
  void OnFault(ServerFault fault);

  Task<bool> LoadCharts();
  Task<bool> LoadTemporaryCharts(std::set<std::string> names);

  Task<> InitializePosts();
  Task<> RefreshUntilTheyCome();
  Task<bool> FetchMissingPosts();
  Task<bool> FetchPosts(std::vector<PostKind> kinds);
  Task<bool> FetchPostsOf(PostKind kind);
  Task<> ConnectToRealTimeNotificationServer();
  Task<> ReceivePosts(std::vector<std::shared_ptr<IBackendPost>> posts, PostReceiveCallback onComplete);
  Task<bool> SendConfirmation(std::string id);
  void AddPosts(PostKind kind, const Json& posts);

  Task<bool> LoadNotices();

  Ref<TransactionRequestProcessor> _requests;
  std::vector<std::shared_ptr<IBackendPost>> _posts;
  std::set<PostKind> _missingPosts;  // that were asked for
  Answer<> _postsRefreshed;          // none of them is missing any more
  std::vector<NoticePayload> _notices;
  std::string _uuid, _postsOwner;
};
