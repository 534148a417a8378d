#pragma once

namespace engine {

ENUM(AccountType, Google, Apple = 3)
ENUM(PostKind, Admin, Coupon = 3)
ENUM(ServerFault, None, RequestFailed, ServerError, Maintenance, TooManyRequests, BadToken, DeviceBlocked, OtherDevice,
     TooManyRequestsLocal)
ENUM(PostRepeatType, Repetition, Immediately, Reservation)

inline constexpr auto DamagedRowMark = "isDamaged";  // a column of a row that is not as it was written
inline constexpr auto ServerTimeFormat = "yyyy-MM-ddTHH:mm:ss.fffZ";

struct NewPost {
  PostRepeatType RepeatType{};
  std::string Title, Content, Author;
};

struct ServerResult {
  bool IsSuccess = false;
  std::string Status, ErrorCode, Message;
  ServerFault Fault = ServerFault::None;
  Json Data;
};
using Reply = Answer<ServerResult>;

struct RowCall {
  std::string Table, RowId, OwnerId;
  Json Data;
};

// The server that keeps the players' accounts and rows, played on this machine: SQLite in a folder of its own. Every
// call answers exactly once, a lost one after 10 s with RequestFailed. Players change only their own rows, but for Add.
namespace GameServer {

// The connection.
Reply Connect();
bool IsConnected();
Reply Time();
Reply LatestVersion();
Reply State();

// Signing in and out.
Reply SignInAsGuest();
Reply SignInAgain();
Reply SignIn(AccountType type, const std::string& token);
Reply Link(AccountType type, const std::string& token, bool isTakingOver = false);  // who has it is given up
Reply SignOut();
Reply Withdraw();

// What this device knows of its player.
std::string UserId();
std::string UserRow();
std::string Nickname();
std::string GuestId();
void ForgetGuest();
Reply GiveUpGuest();  // for the account that is signed in: the guest's player goes on there

// Players.
Reply UserInfo();                         // of the one who is signed in, and whose "lastLogin" this becomes
Reply FindUser(const Json& where);        // by "nickname" or "inDate"; its "row" has these two and "lastLogin"
Reply FateOf(const std::string& userId);  // whether its player has left it: "isDeleted", "isGivenUp"
Reply SetCountry(const std::string& country);
Reply CreateNickname(const std::string& name);
Reply ChangeNickname(const std::string& name);

// Tables. Without a RowId, Write inserts. Write and Read take up to 10 calls. Of another player (where
// "owner_inDate") Rows gives only the tables that mentoring reads.
Reply Rows(const std::string& table, const Json& where, int limit = 10);
Reply Delete(const RowCall& row);
Reply Add(const RowCall& row);  // raises one column of a row by 1, also of another player's
Reply Write(const std::vector<RowCall>& rows);
Reply Read(const std::vector<RowCall>& rows);
Reply ReadOf(AccountType type, const std::string& token, const std::string& table);  // "rows" of who has that account
// "rows" of the accounts that were given up for this one. The last one comes first: it had taken over from the others.
Reply GivenUpRows(const std::string& table);
Reply Record(const std::string& type, const Json& data, int days);  // a log that is kept so long

// What content/server holds.
Reply Charts(const std::string& folder);
Reply Chart(const std::string& idOrName);
Reply Notices(int limit, const std::string& after = "");
Reply NoticeImage(const std::string& key);  // its "bytes"
Reply Posts(PostKind kind, int limit);
Reply ReceivePost(PostKind kind, const std::string& id);  // it stays the player's until it is confirmed
Reply ConfirmPost(const std::string& id);                 // its rewards are safe with the player

extern Event<ServerFault> OnFault;

// While the line is open, OnNewPost tells of each post that the operators send.
Reply ConnectNotifications();
void DisconnectNotifications();
extern Event<NewPost> OnNewPost;

std::string Folder();
void SetFolder(const std::string& folder);  // by default in the player's; several players can share one
void SetClockGap(TimeSpan gap);             // for tests: how far its clock is ahead of the device's
}  // namespace GameServer

}  // namespace engine
