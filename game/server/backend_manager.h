#pragma once

#include "services/game_server.h"

#include "game/foundation/singleton.h"
#include "game/save/models/post.h"
#include "game/save/transaction_request_processor.h"
#include "game/server/backend_failure_reasons.h"

// How a sign-in ended, including the steps that follow it.
struct LoginResult {
  BackendCallbackState State = BackendCallbackState::Unknown;
  std::optional<ServerResult> Refusal = {};  // of the sign-in itself
  bool IsSignedIn = false;                   // the server knows the player, even if a later step has failed
};

struct NoticePayload {
  std::string Title, Content, LinkUrl, LinkButtonName;
  DateTime PostingDate;
  Picture Texture;  // may be empty
};

ENUM(ChartName, ChartManager, AttendancePassReward, SeasonalEvent, ShopSellByDate)

// The game's only access to its server. Each task has its own source file:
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
  static std::string UUID();        // the long id, known once the sign-in has got that far
  // Returns Success, or why the player cannot go on: because of the server, the clock or the version.
  Answer<BackendCallbackState> ValidateBackendStatus();
  // Returns whether the device's clock is close enough to the server's, or none if the server does not answer. Until
  // then the game's clock ignores `jump`, by which the device's clock has just changed.
  Answer<std::optional<bool>> CheckIfTimeGapValid(TimeSpan jump = {});
  Answer<bool> CheckServer();
  Event<ServerFault> OnFatalFault;  // the server saves nothing more: tell the player why, then end the game
  bool HasFatalFault = false;

  // The time from the server itself, or ServerClock::DateTimeUtcNow if it does not answer.
  static Answer<std::string> GetServerTimeUtcString();
  static Answer<DateTime> GetServerTimeUtc();

  // ---- signing in and out. A new sign-in replaces a running one, which then never answers.
  Answer<LoginResult> LoginAsGuest();
  Answer<LoginResult> LoginWithBackendToken();  // with the token that the device has stored
  Answer<LoginResult> LoginWithFederation(AccountType type, std::string token);
  // Links the guest's account to a platform's. If that already has a cafe, isTakingOver gives that cafe up.
  Answer<LoginResult> ChangeToFederation(AccountType type, std::string token, bool isTakingOver = false);
  Answer<ServerResult> Logout();    // on success this also deletes the player's preferences
  Answer<ServerResult> Withdraw();  // likewise
  static Answer<bool> NoteVisit();  // to others, a login; false if the server does not answer
  static std::string UserNickName() { return GameServer::Nickname(); }
  static std::string GuestNickName() { return "GUEST#" + UID(); }  // until the player chooses another
  Answer<BackendCallbackState> ChangeNickNameAsync(std::string nickName);

  // ---- charts
  static std::string GetChartName(ChartName name);  // servers other than the live one have their own
  static std::string GetChartNameWithVersion(const std::string& name, int version);
  OrderedMap<std::string, Json> ChartPayloadDict;  // the fetched charts; "rows" holds the rows of a data table
  Answer<bool> FetchAndCacheCharts();
  Event<> OnChartsFetched;                                         // also on each new day while the game runs
  Answer<bool> FetchTemporaryCharts(std::set<std::string> names);  // for this run only
  void ClearCharts();

  // ---- save tables and server logs
  Answer<SaveResult> SaveTables(std::vector<SavePayload> payloads, bool isAsync);
  Answer<LoadResult> LoadTables(std::vector<std::string> tableNames, bool isAsync);
  Reply TryFetchRow(const std::string& tableName, int limit = 1);                    // the player's own "rows", 1 to 10
  Reply DeleteRow(const std::string& tableName, const std::string& rowInDate = "");  // without an id, all rows
  Answer<bool> HasRowInTable(std::string tableName);  // fails if the server does not answer
  bool IsSavingOrLoading() const { return _requests->IsProcessing(); }
  void SendNow() { _requests->SendNow(); }  // without waiting for the next frame
  void ClearTransactionRequests() { _requests->Dispose(); }
  static Answer<bool> ReportBackendLog(std::string logName, int expirationDays, Json data);  // whether it arrived
  // These add tables to the data: the device's as "l_" and the table's name, the server's rows as "r_" and the name.
  static Json MakeBackendLogParamOfLocal(Json data = Json::object());
  static Json MakeBackendLogParamOfRemote(const OrderedMap<std::string, Json>& rows, Json data = Json::object());
  static void BackupSaveDataOnBackendLog(const std::string& logName, int expirationDays, Json data = Json::object());

  // ---- posts that the server sent
  Event<NewPost> OnNewPostCreated;  // the post itself is not fetched yet
  bool IsFetchingPost = false, IsProcessingPost = false;
  bool IsFetchPostAvailable() const;
  bool HasReceivablePost() const;
  const std::vector<std::shared_ptr<IBackendPost>>& Posts() const { return _posts; }
  Answer<> RefreshPosts(std::vector<PostKind> kinds);  // retries until they have arrived
  void ReceivePost(std::shared_ptr<IBackendPost> post, PostReceiveCallback onComplete);
  void ReceiveAllPostsAsync(PostReceiveCallback onComplete);
  Answer<bool> ConfirmPost(std::string id);  // until then, the server keeps offering a received post
  bool RemovePost(const std::string& id);    // here only, not on the server
  void ClearPosts();

  // ---- notices
  const std::vector<NoticePayload>& Notices() const { return _notices; }
  Answer<bool> FetchNotices();  // false if the server does not answer
  void RenewNotices();          // retries until they have arrived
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
  std::set<PostKind> _missingPosts;  // requested, but not fetched yet
  Answer<> _postsRefreshed;          // answered when no post is missing any more
  std::vector<NoticePayload> _notices;
  std::string _uuid, _postsOwner;
};
