/*
 * Answers the game's requests for accounts, rows, charts, notices and posts as a remote server
 * would, from a local store and the files of content/server. A request goes through Ask, which
 * runs it at once in one transaction, commits it only if it succeeds, and otherwise puts the
 * device's session back as it was. AskSignedIn adds the check that the session's token still
 * belongs to an account, so one of the sign-in calls must have succeeded before. The finished
 * result then travels with a reply that Faults may delay or replace.
 */
#include "services/game_server.h"

#include "engine/core/secrets.h"
#include "services/digest.h"
#include "services/faults.h"
#include "services/game_server_store.h"
#include "services/neighbours.h"
#include "services/server_content.h"

namespace engine::GameServer {

Event<ServerFault> OnFault;
Event<NewPost> OnNewPost;

namespace {

std::string s_folder;
TimeSpan s_clockGap{};

// What this device knows about its session. It is stored in the player's folder.
struct Session {
  // Only these two are written to the player's folder. The account is a copy taken at sign-in, so
  // after a restart it is empty until the next sign-in, even if a token was kept.
  std::string Token, GuestId;
  GameServerStore::Account Account;
  bool IsConnected = false;
};
struct State {
  GameServerStore Store{Folder()};
  Session Session;
  std::string LastError;  // a repeated error is logged only once
  State() {
    // A damaged or missing file leaves the session empty, which means that the player has to sign
    // in anew. A value of the wrong type is left out in the same way.
    auto kept = Json::parse(Files::Read(SessionFile()).value_or("{}"), nullptr, false);
    if (!kept.is_object()) return;
    if (kept["token"].is_string()) Session.Token = kept["token"];
    if (kept["guest"].is_string()) Session.GuestId = kept["guest"];
    HideSession();
  }
  static std::string SessionFile() { return Files::Folder() + "/server_session.json"; }
  // Registers the session's texts as secrets, so that Secrets::Masked can take them out of
  // reports. It has to run again whenever the session gets new ones.
  void HideSession() const {
    for (auto& text : {Session.Token, Session.GuestId, Session.Account.Id}) Secrets::Add(text);
  }
  // If the device is full, the session goes on even so.
  void KeepSession() const {
    HideSession();
    auto text = Json{{"token", Session.Token}, {"guest", Session.GuestId}}.dump();
    Log::Guard("GameServer", [&] { Files::Write(SessionFile(), text); });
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
  // The suffix is added here, so callers pass the bare name: "NotFound" becomes
  // "NotFoundException".
  return {false, status, code + "Exception", message, fault, Json::object()};
}

ServerResult Withdrawn() { return Refusal("410", "GoneResource", "withdrawn"); }

ServerResult FaultyResult(const Faults::Disturbance& disturbance) {
  auto& answer = disturbance.Answer;
  ServerResult result{false,         "500", "InternalServerErrorException", "no answer", ServerFault::RequestFailed,
                      Json::object()};
  // A lost answer, or a fault for which the test gave no answer object, keeps the general 500 with
  // RequestFailed.
  if (disturbance.IsLost || !answer.is_object()) return result;
  result.Status = answer.value("Status", result.Status);
  result.ErrorCode = answer.value("ErrorCode", result.ErrorCode);
  result.Message = answer.value("Message", result.Message);
  // A test's answer that names no Fault counts as None, not as RequestFailed, so OnFault is not
  // raised for it.
  result.Fault = ParseEnum<ServerFault>(answer.value("Fault", "None")).value_or(ServerFault::None);
  return result;
}

// Runs the request once and answers once. A test can let the request succeed but its answer fail: then this device goes
// on with the session that it knows.
template <class F>
Reply Ask(const std::string& call, F work) {
  auto disturbance = Faults::Of("GameServer." + call);
  // The work changes the session in place, so a copy is needed to go back to after a failure and
  // to see whether there is anything new to store.
  auto known = TheSession();
  auto result = std::make_shared<std::optional<ServerResult>>();
  if (!disturbance.IsFailing || disturbance.IsDone) {
    try {
      // Work that refuses halfway returns without a commit, so the changes it made before do not
      // stay. Requests can thus write first and refuse later.
      auto transaction = Store().Begin();
      *result = work();
      if ((*result)->IsSuccess) transaction.commit();
    } catch (const std::exception& error) {
      if (std::exchange(s_state->LastError, error.what()) != error.what())
        Log::Error("[GameServer] {}: {}", call, error.what());
      *result = Refusal("500", "InternalServerError", error.what(), ServerFault::ServerError);
    }
  }
  // This comes after the commit. With IsDone set, the store keeps the change while the caller is
  // told of a failure.
  if (disturbance.IsFailing) *result = FaultyResult(disturbance);
  // The device stores a session only after the server has. Otherwise, if the game is killed in between, it would keep a
  // session that the server does not know.
  if (!(*result)->IsSuccess)
    TheSession() = known;
  else if (TheSession().Token != known.Token || TheSession().GuestId != known.GuestId)
    s_state->KeepSession();
  // OnFault is raised from the reply, outside the transaction above, so a handler may make new
  // requests.
  return Faults::Reply(disturbance, [result] {
    if (auto fault = (*result)->Fault; fault != ServerFault::None) OnFault.Raise(fault);
    return **result;
  });
}

// Runs a request of the signed-in player. A later sign-in on another device has taken the session over.
template <class F>
Reply AskSignedIn(const std::string& call, F work) {
  return Ask(call, [=]() -> ServerResult {
    // The order of the checks tells two cases apart: a device without a token gets BadToken, while
    // a token that no longer finds an account gets OtherDevice.
    auto account = Store().FindAccount("token", TheSession().Token);
    if (TheSession().Token.empty()) return Refusal("401", "BadUnauthorized", "bad access_token", ServerFault::BadToken);
    if (!account) return Refusal("401", "BadUnauthorized", "other device", ServerFault::OtherDevice);
    if (account->IsWithdrawn) return Withdrawn();  // this device has not heard of it
    return work(*account);
  });
}

// Both refusals come before the store makes a new token, so a withdrawn or blocked account does
// not lose the token it has. On success the session gets the new token, and Ask sees the change
// and stores it.
ServerResult OpenSession(const GameServerStore::Account& account) {
  if (account.IsWithdrawn) return Withdrawn();
  if (account.IsBlocked) return Refusal("403", "Forbidden", "forbidden blocked user");
  auto& session = TheSession();
  session.Token = Store().OpenSession(account.InDate);
  session.Account = account;
  session.IsConnected = true;
  return Success();
}

// The guest ID stays, so that SignInAsGuest can return to the same account after a sign-out.
void CloseSession() {
  TheSession().Token.clear();
  TheSession().Account = {};
}

// If the type's name is "A", the token "A:17" gives "17", while "B:17" gives an empty text, which
// the callers refuse as a missing token.
std::string PlatformId(AccountType type, const std::string& token) {
  auto prefix = EnumName(type) + ":";  // the platform's stand-in writes its tokens like this
  return token.starts_with(prefix) ? token.substr(prefix.size()) : "";
}

// IDs in the content files may be numbers or texts. The number 7 and the text "7" both become 7
// without quotes, so they compare as equal.
std::string TextOf(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

// The server's clock, not the device's: with a gap of five minutes, posts expire and Time answers
// five minutes ahead of the device.
DateTime Now() { return Clock::UtcNow() + s_clockGap; }

}  // namespace

std::string Folder() { return s_folder.empty() ? Files::Folder() + "/server" : s_folder; }
// Call this before the first request. The store takes its folder when the state is made, and a
// later change does not move it.
void SetFolder(const std::string& folder) { s_folder = folder; }
void SetClockGap(TimeSpan gap) { s_clockGap = gap; }

std::string UserId() { return TheSession().Account.Id; }
std::string UserRow() { return TheSession().Account.InDate; }
std::string Nickname() { return TheSession().Account.Nickname; }
std::string GuestId() { return TheSession().GuestId; }
bool IsConnected() { return TheSession().IsConnected; }
// No request is involved here, so Ask does not notice the change and it has to be stored by hand.
void ForgetGuest() {
  TheSession().GuestId.clear();
  s_state->KeepSession();
}

// Gives up the guest account that this device remembers in favour of the signed-in one. The guest
// ID is cleared even if nothing is given up, for example because the guest is the signed-in
// account itself. If the request fails, Ask brings the ID back.
Reply GiveUpGuest() {
  return AskSignedIn("GiveUpGuest", [](const GameServerStore::Account& account) {
    auto id = std::exchange(TheSession().GuestId, "");
    auto guest = id.empty() ? std::nullopt : Store().FindAccount("guest", id);
    // A guest's account that has been linked to a platform is not given up.
    if (guest && guest->InDate != account.InDate && !guest->IsWithdrawn && !Store().IsLinked(guest->InDate))
      Store().GiveUp(guest->InDate, account.InDate);
    return Success();
  });
}

Reply Connect() {
  return Ask("Connect", [] {
    TheSession().IsConnected = true;
    return Success();
  });
}

Reply Time() {
  return Ask("Time", [] { return Success({{"utcTime", Now().Text(ServerTimeFormat)}}); });
}

Reply LatestVersion() {
  return Ask("LatestVersion", [] { return Success(ServerContent::Read("version.json")); });
}

// This also shows whether the player is still signed in on this device.
Reply State() {
  return AskSignedIn("State", [](const GameServerStore::Account&) { return Success(); });
}

// Without a guest ID a new account is made and its ID remembered. With one, only that account will
// do: if the store does not know it, the request is refused, and no new account is made until
// ForgetGuest or GiveUpGuest has cleared the ID.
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

// Uses Ask and not AskSignedIn, because here an unknown token must answer BadToken, not
// OtherDevice. A known one is exchanged for a new token by OpenSession.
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
    // The first sign-in with a platform account makes a game account. Adding and linking share one
    // transaction, so no account is left behind without its link.
    if (!account) {
      account = Store().AddAccount();
      Store().Link(static_cast<int>(type), platformId, account->InDate);
    }
    return OpenSession(*account);
  });
}

Reply Link(AccountType type, const std::string& token, bool isTakingOver) {
  return AskSignedIn("Link", [=](const GameServerStore::Account& account) -> ServerResult {
    auto platformId = PlatformId(type, token);
    if (platformId.empty()) return Refusal("400", "UndefinedParameter", "undefined federation_access_token");
    auto holder = Store().FindLinked(static_cast<int>(type), platformId);
    // Must come before the two refusals below, which would otherwise turn a repeated request into
    // an error.
    if (holder && holder->InDate == account.InDate) return Success();  // the first answer was lost
    if (holder && !isTakingOver) return Refusal("409", "DuplicatedParameter", "duplicated federationId");
    // An account has one platform link at most, and taking over does not change that.
    if (Store().IsLinked(account.InDate)) return Refusal("400", "BadParameter", "bad account, already changed");
    // Suppose account A takes over a platform account that B holds. B loses the link, is recorded
    // as given up for A and gets a new token; then the link goes to A. From then on SignIn with
    // that platform account opens A.
    if (holder) {
      Store().Unlink(holder->InDate);
      Store().GiveUp(holder->InDate, account.InDate);
      Store().OpenSession(holder->InDate);  // ends a session that another device may have
    }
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
    // Accounts once given up for this one are withdrawn with it, so that FateOf reports them as
    // deleted too.
    Store().SetAccount(account.InDate, "withdrawn", "1");
    for (auto& given : Store().GivenUpFor(account.InDate)) Store().SetAccount(given, "withdrawn", "1");
    Store().Unlink(account.InDate);  // so that the platform account can start afresh
    CloseSession();
    return Success();
  });
}

Reply UserInfo() {
  return AskSignedIn("UserInfo", [](const GameServerStore::Account& account) {
    Neighbours::Greet(Store(), account.InDate, Now());  // every sign-in ends with this request
    // Derived from the account's ID, so it is the same at each request.
    auto gamerId = AsGuid(DigestOf(account.Id));
    Secrets::Add(gamerId);
    return Success({{"row",
                     {{"gamerId", gamerId},
                      {"inDate", account.InDate},
                      {"nickname", account.Nickname},
                      {"countryCode", account.Country}}}});
  });
}

Reply FindUser(const Json& where) {
  return AskSignedIn("FindUser", [=](const GameServerStore::Account&) -> ServerResult {
    Neighbours::LiveUntil(Store(), Now());
    // The nickname is tried first, then the inDate. A withdrawn holder does not end the search,
    // since the other column may still lead to a player. Someone who kept the inDate of a given-up
    // account is led to its successor.
    for (std::string column : {"nickname", "inDate"}) {
      auto value = where.value(column, "");
      auto found = value.empty() ? std::nullopt : Store().FindAccount(column, value);
      if (!found || found->IsWithdrawn) continue;
      if (auto successor = Store().SuccessorOf(found->InDate); !successor.empty()) {
        if (column == "nickname") continue;                // the name is free again
        found = Store().FindAccount("inDate", successor);  // the player goes on with that account
      }
      auto lastLogin = Neighbours::LastLogin(Store(), found->InDate);
      return Success({{"row", {{"inDate", found->InDate}, {"nickname", found->Nickname}, {"lastLogin", lastLogin}}}});
    }
    return Refusal("404", "NotFound", "gamer not found");
  });
}

Reply FateOf(const std::string& userId) {
  return AskSignedIn("FateOf", [=](const GameServerStore::Account&) {
    auto account = Store().FindAccount("id", userId);
    // An ID that no account has answers false to both questions, just like an account that is
    // still in use.
    bool isGivenUp = account && !Store().SuccessorOf(account->InDate).empty();
    return Success({{"isDeleted", account && account->IsWithdrawn}, {"isGivenUp", isGivenUp}});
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
  // The check for an empty name must come first, since front and back need at least one character.
  if (name.front() == ' ' || name.back() == ' ')
    return Refusal("400", "BadParameter", "bad beginning or end of the nickname must not be blank");
  // Counts the characters of UTF-8 text, not its bytes, by leaving out continuation bytes, whose
  // top bits are 10. "é" is C3 A9: C3 counts, A9 does not, which makes one.
  if (std::ranges::count_if(name, [](char c) { return (c & 0xC0) != 0x80; }) > 20)
    return Refusal("400", "BadParameter", "bad nickname is too long");
  Neighbours::LiveUntil(Store(), Now());  // so that their names are taken
  // Finding the player's own account is no conflict, so setting the same name again succeeds. An
  // owner who has withdrawn or been given up loses the name, so that two accounts do not hold it
  // at once.
  if (auto owner = Store().FindAccount("nickname", name); owner && owner->InDate != account.InDate) {
    bool hasLeft = owner->IsWithdrawn || !Store().SuccessorOf(owner->InDate).empty();
    if (!hasLeft) return Refusal("409", "DuplicatedParameter", "duplicated nickname");
    Store().SetAccount(owner->InDate, "nickname", "");
  }
  Store().SetAccount(account.InDate, "nickname", name);
  // Nickname() reads the session's copy, which the store does not update.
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
  return AskSignedIn("Rows", [=](const GameServerStore::Account& account) -> ServerResult {
    // Without an owner in the condition, the player's own rows are meant. Rows of others can be
    // read from two tables only, and the limit is kept within 1 to 10: 0 gives 1 and 50 gives 10.
    auto owner = where.is_object() ? where.value("owner_inDate", account.InDate) : account.InDate;
    if (owner != account.InDate) {
      if (table != Neighbours::MentoringTable && table != Neighbours::UserTable)
        return Refusal("403", "Forbidden", "forbidden table");
      Neighbours::LiveUntil(Store(), Now());
    }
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
    // The one way to change another player's row: the mentoring table, with the apprentice column
    // and nothing else. Raise is given no amount, so the number sent along plays no part.
    bool isShared = row.Table == Neighbours::MentoringTable && row.Data.size() == 1 &&
                    row.Data.contains(Neighbours::ApprenticeColumn);
    if (!isShared || row.OwnerId == account.InDate) return Refusal("403", "Forbidden", "forbidden row");
    auto rows = Store().Rows(row.Table, row.OwnerId, 1);
    // Without a row ID the owner's first row is taken; with one, it must be the ID of that first
    // row.
    auto isWanted = !rows.empty() && (row.RowId.empty() || rows[0]["inDate"] == row.RowId);
    if (!isWanted || !Store().Raise(row.Table, rows[0]["inDate"], Neighbours::ApprenticeColumn))
      return Refusal("404", "NotFound", "gameInfo not found");
    return Success();
  });
}

Reply Write(const std::vector<RowCall>& rows) {
  return AskSignedIn("Write", [=](const GameServerStore::Account& account) -> ServerResult {
    // Checked before anything is read or written, as an empty list would otherwise count as a
    // success.
    if (rows.empty() || rows.size() > 10) return Refusal("400", "Validation", "multiple operations: 1 to 10");
    auto ids = Json::array();
    for (auto& row : rows) {
      // An empty owner means the player. If the third of three rows is refused here or below, the
      // first two are not kept either, as Ask does not commit.
      if (!row.OwnerId.empty() && row.OwnerId != account.InDate) return Refusal("403", "Forbidden", "forbidden row");
      if (row.RowId.empty()) {
        ids.push_back({{"inDate", Store().Insert(row.Table, account.InDate, row.Data)}});
      } else {
        if (!Store().Update(row.Table, account.InDate, row.RowId, row.Data))
          return Refusal("404", "NotFound", "gameInfo not found");
        // Inserted and updated rows both add one entry, so the answer's entries are in the order
        // of the request's rows.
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
      // One missing row fails the whole request. Skipping it would shift the later entries, and
      // callers could no longer match them to their rows by position.
      if (found.empty()) return Refusal("404", "NotFound", "gameInfo not found");
      read.push_back(found[0]);
    }
    return Success({{"Responses", read}});
  });
}

Reply ReadOf(AccountType type, const std::string& token, const std::string& table) {
  // Needs no session, so a caller can look at the account behind a platform token before signing
  // in. If the token is not linked to an account, the answer is a success with no rows.
  return Ask("ReadOf", [=]() -> ServerResult {
    auto platformId = PlatformId(type, token);
    if (platformId.empty()) return Refusal("400", "UndefinedParameter", "undefined federation_access_token");
    auto holder = Store().FindLinked(static_cast<int>(type), platformId);
    return Success({{"rows", holder ? Store().Rows(table, holder->InDate, 1) : std::vector<Json>()}});
  });
}

Reply GivenUpRows(const std::string& table) {
  return AskSignedIn("GivenUpRows", [=](const GameServerStore::Account& account) {
    auto rows = Json::array();
    for (auto& owner : Store().GivenUpFor(account.InDate))
      for (auto& row : Store().Rows(table, owner, 1)) rows.push_back(row);
    return Success({{"rows", rows}});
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
  return AskSignedIn("Charts",
                     [](const GameServerStore::Account&) { return Success(ServerContent::Read("charts.json")); });
}

Reply Chart(const std::string& idOrName) {
  return AskSignedIn("Chart", [=](const GameServerStore::Account&) -> ServerResult {
    // Kept in a variable because the loop refers to its rows; a temporary would be gone by then.
    auto charts = ServerContent::Read("charts.json");
    for (auto& chart : charts["rows"])
      if (TextOf(chart["selectedChartFileId"]) == idOrName || chart["chartName"] == idOrName)
        return Success(ServerContent::Chart(chart["chartName"], Now()));
    return Refusal("404", "NotFound", "chart not found");
  });
}

// Pages through the notices by the inDate of the last one sent. With notices 1, 2, 3 and a limit
// of 2, the first call answers 1 and 2 with "next" 2; a call after 2 skips up to and including it
// and answers 3 with an empty "next". If exactly the limit is left, "next" is empty as well, so no
// empty page follows.
Reply Notices(int limit, const std::string& after) {
  return AskSignedIn("Notices", [=](const GameServerStore::Account&) {
    auto rows = Json::array();
    bool isAfter = after.empty();
    std::string last;
    auto notices = ServerContent::Read("notices.json");
    for (auto& notice : notices["rows"]) {
      if (isAfter && std::ssize(rows) == limit) return Success({{"rows", rows}, {"next", last}});
      if (isAfter) rows.push_back(ServerContent::InPlayersLanguage(notice));
      last = TextOf(notice["inDate"]);
      isAfter |= last == after;
    }
    return Success({{"rows", rows}, {"next", ""}});
  });
}

Reply NoticeImage(const std::string& key) {
  return Ask("NoticeImage", [=]() -> ServerResult {
    // Only the last part of the key counts: "notices/rain.png" reads rain.png from the images
    // folder.
    auto bytes =
        Files::Read(Files::ContentFolder() + "/server/images/" + std::filesystem::path(key).filename().string());
    return bytes ? Success({{"bytes", *bytes}}) : Refusal("404", "NotFound", "image not found");
  });
}

// ---- posts

namespace {
// The posts of this kind that the player has not confirmed yet. Expired ones are still among them.
Json OpenPosts(const std::string& owner, PostKind kind) {
  auto received = Store().ReceivedPosts(owner);
  auto open = Json::array();
  for (auto& post : ServerContent::Posts(kind, Now()))
    if (!received.contains(TextOf(post["inDate"]))) open.push_back(post);
  return open;
}

bool HasExpired(const Json& post) {
  // A post without an expirationDate gives the text "null", which is not a date, so it does not
  // expire.
  auto end = DateTime::Parse(TextOf(post.value("expirationDate", Json())), ServerTimeFormat, DateTime::Utc);
  return end && *end < Now();
}

// The open connection that announces new posts. The server checks its posts every few seconds.
struct PostLine : Listener {
  static constexpr double Interval = 10;
  std::set<std::string> Known;

  // Returns the posts not seen since this object was made, and marks them as seen in the same
  // step: insert tells whether the ID was new.
  std::vector<NewPost> TakeNews() {
    std::vector<NewPost> news;
    for (auto& post : ServerContent::Posts(PostKind::Admin, Now())) {
      if (!Known.insert(TextOf(post["inDate"])).second) continue;
      auto type = post.contains("repeatDays") ? PostRepeatType::Repetition : PostRepeatType::Immediately;
      news.push_back({type, post.value("title", ""), post.value("content", ""), post.value("author", "")});
    }
    return news;
  }

  Task<> Watch() {
    while (true) {
      co_await RealSeconds(Interval);
      // Nothing is taken while the device is offline, so posts that appear meanwhile are announced
      // once it is online again.
      if (!Device::IsOnline()) continue;
      // An error in one round must not end the loop, or no more posts would be announced.
      Log::Guard("GameServer", [this] {
        for (auto& post : TakeNews()) OnNewPost.Raise(post);
      });
    }
  }
};
Static<PostLine> s_postLine;
}  // namespace

Reply ConnectNotifications() {
  return AskSignedIn("ConnectNotifications", [](const GameServerStore::Account&) {
    // The result is dropped on purpose. This first pass marks the posts that are already there as
    // known, so that Watch announces only those that come later.
    s_postLine->TakeNews();
    s_postLine->StartRoutine("Watch", s_postLine->Watch());
    return Success();
  });
}

void DisconnectNotifications() {
  // Asking for the object would make it, just to stop routines that were never started.
  if (s_postLine.IsMade()) s_postLine->StopRoutines();
}

Reply Posts(PostKind kind, int limit) {
  return AskSignedIn("Posts", [=](const GameServerStore::Account& account) {
    std::vector<Json> posts = OpenPosts(account.InDate, kind);
    // With a limit of 10 and 12 open posts, 3 of them expired, 9 remain and nothing more is cut.
    // If the posts fit from the start, the expired ones stay in the answer.
    if (std::ssize(posts) > limit) std::erase_if(posts, HasExpired);  // expired posts must not take the place of others
    if (std::ssize(posts) > limit) posts.resize(limit);
    return Success({{"postList", posts}});
  });
}

// Only shows what the post holds, so it can be repeated if the answer is lost. The post stays open
// until ConfirmPost is called.
Reply ReceivePost(PostKind kind, const std::string& id) {
  return AskSignedIn("ReceivePost", [=](const GameServerStore::Account& account) -> ServerResult {
    for (auto& post : OpenPosts(account.InDate, kind))
      if (TextOf(post["inDate"]) == id) return Success({{"postItems", post.value("items", Json::array())}});
    return Refusal("404", "NotFound", "post not found");
  });
}

Reply ConfirmPost(const std::string& id) {
  return AskSignedIn("ConfirmPost", [=](const GameServerStore::Account& account) {
    // From here on OpenPosts leaves the post out, so call this after the items have been handed
    // over.
    Store().ReceivePost(account.InDate, id);
    return Success();
  });
}

}  // namespace engine::GameServer
