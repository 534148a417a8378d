#include "services/game_server.h"

#include "engine/core/secrets.h"
#include "services/faults.h"
#include "services/game_server_store.h"

namespace engine::GameServer {

Event<ServerFault> OnFault;
Event<Json> OnNewPost;

namespace {

std::string s_folder;
TimeSpan s_clockGap{};

// What this device knows of its session, kept in the player's folder.
struct Session {
  std::string Token, GuestId;
  GameServerStore::Account Account;
  bool IsConnected = false;
};
struct State {
  GameServerStore Store{s_folder.empty() ? Files::Folder() + "/server" : s_folder};
  Session Session;
  State() {
    auto kept = Json::parse(Files::Read(SessionFile()).value_or("{}"), nullptr, false);
    if (!kept.is_object()) return;
    Session.Token = kept.value("token", "");
    Session.GuestId = kept.value("guest", "");
    HideSession();
  }
  static std::string SessionFile() { return Files::Folder() + "/server_session.json"; }
  void HideSession() const {
    for (auto& text : {Session.Token, Session.GuestId, Session.Account.Id}) Secrets::Add(text);
  }
  void KeepSession() const {
    HideSession();
    Files::Write(SessionFile(), Json{{"token", Session.Token}, {"guest", Session.GuestId}}.dump());
  }
};
Static<State> s_state;

GameServerStore& Store() { return s_state->Store; }
Session& TheSession() { return s_state->Session; }

ServerResult Success(Json data = Json::object()) {
  return {true, "200", "", "Success", ServerFault::None, std::move(data)};
}
ServerResult Refusal(const std::string& status, const std::string& code, const std::string& message = "refused",
                     ServerFault fault = ServerFault::None) {
  return {false, status, code + "Exception", message, fault, Json::object()};
}

ServerResult FaultyResult(const Faults::Disturbance& disturbance) {
  auto& answer = disturbance.Answer;
  ServerResult result{false,         "500", "InternalServerErrorException", "no answer", ServerFault::RequestFailed,
                      Json::object()};
  if (disturbance.IsLost || !answer.is_object()) return result;
  result.Status = answer.value("Status", result.Status);
  result.ErrorCode = answer.value("ErrorCode", result.ErrorCode);
  result.Message = answer.value("Message", result.Message);
  result.Fault = ParseEnum<ServerFault>(answer.value("Fault", "None")).value_or(ServerFault::None);
  return result;
}

// Does what is asked, once, and answers once. What a test disturbs may be done without a good answer: then this device
// goes on with the session that it knows.
template <class F>
Reply Ask(const std::string& call, F work) {
  auto disturbance = Faults::Of("GameServer." + call);
  auto known = TheSession();
  auto result = std::make_shared<std::optional<ServerResult>>();
  if (!disturbance.IsFailing || disturbance.IsDone) {
    try {
      auto transaction = Store().Begin();
      *result = work();
      if ((*result)->IsSuccess) transaction.commit();
    } catch (const std::exception& error) {
      Log::Error("[GameServer] {}: {}", call, error.what());
      *result = Refusal("500", "InternalServerError", error.what(), ServerFault::ServerError);
    }
  }
  if (disturbance.IsFailing) {
    *result = FaultyResult(disturbance);
    TheSession() = known;
    s_state->KeepSession();
  }
  return Faults::Reply(disturbance, [result] {
    if (auto fault = (*result)->Fault; fault != ServerFault::None) OnFault.Raise(fault);
    return **result;
  });
}

// Work for the signed-in player. Who signed in on another device later has taken the session over.
template <class F>
Reply AskSignedIn(const std::string& call, F work) {
  return Ask(call, [=]() -> ServerResult {
    auto account = Store().FindAccount("token", TheSession().Token);
    if (TheSession().Token.empty()) return Refusal("401", "BadUnauthorized", "bad access_token", ServerFault::BadToken);
    if (!account) return Refusal("401", "BadUnauthorized", "other device", ServerFault::OtherDevice);
    return work(*account);
  });
}

ServerResult OpenSession(const GameServerStore::Account& account) {
  if (account.IsWithdrawn) return Refusal("410", "GoneResource", "withdrawn");
  if (account.IsBlocked) return Refusal("403", "Forbidden", "forbidden blocked user");
  auto& session = TheSession();
  session.Token = Store().OpenSession(account.InDate);
  session.Account = account;
  session.IsConnected = true;
  s_state->KeepSession();
  return Success();
}

void CloseSession() {
  TheSession().Token.clear();
  TheSession().Account = {};
  s_state->KeepSession();
}

std::string PlatformId(AccountType type, const std::string& token) {
  auto prefix = EnumName(type) + ":";  // the platform's stand-in signs its tokens like this
  return token.starts_with(prefix) ? token.substr(prefix.size()) : "";
}

std::string TextOf(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

Json ReadContent(const std::string& file) {
  auto text = Files::Read(Files::ContentFolder() + "/server/" + file);
  if (!text) throw std::runtime_error("the server has no " + file);
  return Json::parse(*text);
}

// Mentors count whom they taught in a row of their own; other players raise that number, each by 1.
constexpr auto SharedTable = "MentoringData", SharedColumn = "rg_as_mt_cnt";

}  // namespace

void SetFolder(const std::string& folder) { s_folder = folder; }
void SetClockGap(TimeSpan gap) { s_clockGap = gap; }

std::string UserId() { return TheSession().Account.Id; }
std::string UserRow() { return TheSession().Account.InDate; }
std::string Nickname() { return TheSession().Account.Nickname; }
std::string GuestId() { return TheSession().GuestId; }
bool IsConnected() { return TheSession().IsConnected; }
void ForgetGuest() {
  TheSession().GuestId.clear();
  s_state->KeepSession();
}

Reply Connect() {
  return Ask("Connect", [] {
    TheSession().IsConnected = true;
    return Success();
  });
}

Reply Time() {
  return Ask("Time",
             [] { return Success({{"utcTime", (Clock::UtcNow() + s_clockGap).Text("yyyy-MM-ddTHH:mm:ss.fffZ")}}); });
}

Reply LatestVersion() {
  return Ask("LatestVersion", [] { return Success(ReadContent("version.json")); });
}

Reply State() {
  return Ask("State", [] { return Success(); });
}

Reply SignInAsGuest() {
  return Ask("SignInAsGuest", []() -> ServerResult {
    auto& session = TheSession();
    if (!session.GuestId.empty()) {
      auto known = Store().FindAccount("guest", session.GuestId);
      return known ? OpenSession(*known) : Refusal("401", "BadUnauthorized", "bad customId");
    }
    auto account = Store().AddAccount();
    session.GuestId = account.GuestId;
    return OpenSession(account);
  });
}

Reply SignInAgain() {
  return Ask("SignInAgain", []() -> ServerResult {
    if (TheSession().Token.empty()) return Refusal("400", "UndefinedParameter", "undefined refresh_token");
    auto account = Store().FindAccount("token", TheSession().Token);
    return account ? OpenSession(*account)
                   : Refusal("401", "BadUnauthorized", "bad refresh_token", ServerFault::BadToken);
  });
}

Reply SignIn(AccountType type, const std::string& token) {
  return Ask("SignIn", [=]() -> ServerResult {
    auto platformId = PlatformId(type, token);
    if (platformId.empty()) return Refusal("400", "UndefinedParameter", "undefined federation_access_token");
    auto account = Store().FindLinked(static_cast<int>(type), platformId);
    if (!account) {
      account = Store().AddAccount();
      Store().Link(static_cast<int>(type), platformId, account->InDate);
    }
    return OpenSession(*account);
  });
}

Reply Link(AccountType type, const std::string& token) {
  return AskSignedIn("Link", [=](const GameServerStore::Account& account) -> ServerResult {
    auto platformId = PlatformId(type, token);
    if (platformId.empty()) return Refusal("400", "UndefinedParameter", "undefined federation_access_token");
    if (Store().FindLinked(static_cast<int>(type), platformId))
      return Refusal("409", "DuplicatedParameter", "duplicated federationId");
    if (Store().IsLinked(account.InDate)) return Refusal("400", "BadParameter", "bad account, already changed");
    Store().Link(static_cast<int>(type), platformId, account.InDate);
    return Success();
  });
}

Reply SignOut() {
  return AskSignedIn("SignOut", [](const GameServerStore::Account&) {
    CloseSession();
    return Success();
  });
}

Reply Withdraw() {
  return AskSignedIn("Withdraw", [](const GameServerStore::Account& account) {
    Store().SetAccount(account.InDate, "withdrawn", "1");
    Store().Unlink(account.InDate);  // the platform account can begin anew
    CloseSession();
    return Success();
  });
}

Reply UserInfo() {
  return AskSignedIn("UserInfo", [](const GameServerStore::Account& account) {
    return Success({{"row",
                     {{"gamerId", account.Id},
                      {"inDate", account.InDate},
                      {"nickname", account.Nickname},
                      {"countryCode", account.Country}}}});
  });
}

Reply FindUser(const Json& where) {
  return AskSignedIn("FindUser", [=](const GameServerStore::Account&) -> ServerResult {
    for (auto& [column, value] : where.items()) {
      auto found = Store().FindAccount(column == "gamerId" ? "id" : column, TextOf(value));
      if (found && !found->IsWithdrawn)
        return Success({{"row", {{"gamerId", found->Id}, {"inDate", found->InDate}, {"nickname", found->Nickname}}}});
    }
    return Refusal("404", "NotFound", "gamer not found");
  });
}

Reply SetCountry(const std::string& country) {
  return AskSignedIn("SetCountry", [=](const GameServerStore::Account& account) {
    Store().SetAccount(account.InDate, "country", country);
    return Success();
  });
}

namespace {
ServerResult Name(const GameServerStore::Account& account, const std::string& name) {
  if (name.empty()) return Refusal("400", "UndefinedParameter", "undefined nickname");
  if (name.front() == ' ' || name.back() == ' ')
    return Refusal("400", "BadParameter", "bad beginning or end of the nickname must not be blank");
  if (std::ranges::count_if(name, [](char c) { return (c & 0xC0) != 0x80; }) > 20)
    return Refusal("400", "BadParameter", "bad nickname is too long");
  auto owner = Store().FindAccount("nickname", name);
  if (owner && owner->InDate != account.InDate) return Refusal("409", "DuplicatedParameter", "duplicated nickname");
  Store().SetAccount(account.InDate, "nickname", name);
  TheSession().Account.Nickname = name;
  return Success();
}
}  // namespace

Reply CreateNickname(const std::string& name) {
  return AskSignedIn("CreateNickname", [=](const GameServerStore::Account& account) { return Name(account, name); });
}
Reply ChangeNickname(const std::string& name) {
  return AskSignedIn("ChangeNickname", [=](const GameServerStore::Account& account) { return Name(account, name); });
}

// ---- rows

Reply Rows(const std::string& table, const Json& where, int limit) {
  return AskSignedIn("Rows", [=](const GameServerStore::Account& account) {
    auto owner = where.is_object() ? where.value("owner_inDate", account.InDate) : account.InDate;
    return Success({{"rows", Store().Rows(table, owner, std::clamp(limit, 1, 10))}});
  });
}

Reply Delete(const RowCall& row) {
  return AskSignedIn("Delete", [=](const GameServerStore::Account& account) -> ServerResult {
    if (!Store().Delete(row.Table, account.InDate, row.RowId)) return Refusal("404", "NotFound", "gameInfo not found");
    return Success();
  });
}

Reply Add(const RowCall& row) {
  return AskSignedIn("Add", [=](const GameServerStore::Account& account) -> ServerResult {
    bool isShared = row.Table == SharedTable && row.Data.size() == 1 && row.Data.contains(SharedColumn);
    if (!isShared || row.OwnerId == account.InDate) return Refusal("403", "Forbidden", "forbidden row");
    auto rows = Store().Rows(row.Table, row.OwnerId, 1);
    auto isWanted = !rows.empty() && (row.RowId.empty() || rows[0]["inDate"] == row.RowId);
    if (!isWanted || !Store().Raise(row.Table, rows[0]["inDate"], SharedColumn))
      return Refusal("404", "NotFound", "gameInfo not found");
    return Success();
  });
}

Reply Write(const std::vector<RowCall>& rows) {
  return AskSignedIn("Write", [=](const GameServerStore::Account& account) -> ServerResult {
    if (rows.empty() || rows.size() > 10) return Refusal("400", "Validation", "multiple operations: 1 to 10");
    auto ids = Json::array();
    for (auto& row : rows) {
      if (!row.OwnerId.empty() && row.OwnerId != account.InDate) return Refusal("403", "Forbidden", "forbidden row");
      if (row.RowId.empty()) {
        ids.push_back({{"inDate", Store().Insert(row.Table, account.InDate, row.Data)}});
      } else {
        if (!Store().Update(row.Table, account.InDate, row.RowId, row.Data))
          return Refusal("404", "NotFound", "gameInfo not found");
        ids.push_back({{"inDate", row.RowId}});
      }
    }
    return Success({{"Responses", ids}});
  });
}

Reply Read(const std::vector<RowCall>& rows) {
  return AskSignedIn("Read", [=](const GameServerStore::Account& account) -> ServerResult {
    if (rows.empty() || rows.size() > 10) return Refusal("400", "Validation", "multiple operations: 1 to 10");
    auto read = Json::array();
    for (auto& row : rows) {
      auto found = Store().Rows(row.Table, account.InDate, 1);
      if (found.empty()) return Refusal("404", "NotFound", "gameInfo not found");
      read.push_back(found[0]);
    }
    return Success({{"Responses", read}});
  });
}

Reply Record(const std::string& type, const Json& data, int days) {
  return AskSignedIn("Record", [=](const GameServerStore::Account& account) {
    Store().AddLog(account.InDate, type, data, days);
    return Success();
  });
}

// ---- what content/server holds

Reply Charts(const std::string& folder) {
  return AskSignedIn("Charts", [](const GameServerStore::Account&) { return Success(ReadContent("charts.json")); });
}

Reply Chart(const std::string& idOrName) {
  return AskSignedIn("Chart", [=](const GameServerStore::Account&) -> ServerResult {
    auto charts = ReadContent("charts.json");
    for (auto& chart : charts["rows"])
      if (TextOf(chart["selectedChartFileId"]) == idOrName || chart["chartName"] == idOrName)
        return Success(ReadContent("charts/" + chart["chartName"].get<std::string>() + ".json"));
    return Refusal("404", "NotFound", "chart not found");
  });
}

Reply Notices(int limit, const std::string& after) {
  return AskSignedIn("Notices", [=](const GameServerStore::Account&) {
    auto rows = Json::array();
    bool isAfter = after.empty();
    std::string last;
    auto notices = ReadContent("notices.json");
    for (auto& notice : notices["rows"]) {
      if (isAfter && std::ssize(rows) == limit) return Success({{"rows", rows}, {"next", last}});
      if (isAfter) rows.push_back(notice);
      last = TextOf(notice["inDate"]);
      isAfter |= last == after;
    }
    return Success({{"rows", rows}, {"next", ""}});
  });
}

namespace {
Json OpenPosts(const std::string& owner, PostKind kind) {
  auto received = Store().ReceivedPosts(owner);
  auto open = Json::array();
  auto posts = ReadContent("posts.json");
  for (auto& post : posts["postList"]) {
    if (ParseEnum<PostKind>(post.value("postType", "Admin")) != kind || received.contains(TextOf(post["inDate"])))
      continue;
    open.push_back(post);
  }
  return open;
}
}  // namespace

Reply Posts(PostKind kind) {
  return AskSignedIn("Posts", [=](const GameServerStore::Account& account) {
    return Success({{"postList", OpenPosts(account.InDate, kind)}});
  });
}

Reply ReceivePost(PostKind kind, const std::string& id) {
  return AskSignedIn("ReceivePost", [=](const GameServerStore::Account& account) -> ServerResult {
    for (auto& post : OpenPosts(account.InDate, kind)) {
      if (post["inDate"] != id) continue;
      Store().ReceivePost(account.InDate, id);
      return Success({{"postItems", post.value("items", Json::array())}});
    }
    return Refusal("404", "NotFound", "post not found");
  });
}

Reply ReceivePosts(PostKind kind) {
  return AskSignedIn("ReceivePosts", [=](const GameServerStore::Account& account) -> ServerResult {
    auto posts = OpenPosts(account.InDate, kind);
    if (posts.empty()) return Refusal("404", "NotFound", "post not found");
    auto items = Json::array();
    for (auto& post : posts) {
      Store().ReceivePost(account.InDate, TextOf(post["inDate"]));
      items.push_back(post.value("items", Json::array()));
    }
    return Success({{"postItems", items}});
  });
}

}  // namespace engine::GameServer
