#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

namespace engine {

// The game server's own side: accounts and rows in one SQLite file. Each row has one owner.
class GameServerStore {
 public:
  explicit GameServerStore(const std::string& folder);

  struct Account {
    std::string Id, InDate, Nickname, Country, GuestId, Token;
    bool IsWithdrawn = false, IsBlocked = false;
  };
  Account AddAccount();
  std::optional<Account> FindAccount(const std::string& column, const std::string& value);
  void SetAccount(const std::string& inDate, const std::string& column, const std::string& value);
  std::string OpenSession(const std::string& inDate);  // returns its token; the previous session ends
  std::optional<Account> FindLinked(int type, const std::string& platformId);
  bool IsLinked(const std::string& inDate);
  void Link(int type, const std::string& platformId, const std::string& inDate);
  void Unlink(const std::string& inDate);

  // A player with two accounts can give one up for the other. No guest can return to an account that was given up.
  void GiveUp(const std::string& inDate, const std::string& successor);
  std::vector<std::string> GivenUpFor(const std::string& successor);  // the last one first
  std::string SuccessorOf(const std::string& inDate);                 // empty: it was not given up

  std::string Insert(const std::string& table, const std::string& owner, const Json& data);  // the new row's id
  bool Update(const std::string& table, const std::string& owner, const std::string& id, const Json& data);
  bool Delete(const std::string& table, const std::string& owner, const std::string& id);
  std::vector<Json> Rows(const std::string& table, const std::string& owner, int limit);
  bool Raise(const std::string& table, const std::string& id, const std::string& column);  // by 1

  // Anything else that the server remembers, by key; empty if there is nothing.
  std::string Fact(const std::string& key);
  void SetFact(const std::string& key, const std::string& value);

  void AddLog(const std::string& owner, const std::string& type, const Json& data, int days);
  std::set<std::string> ReceivedPosts(const std::string& owner);
  void ReceivePost(const std::string& owner, const std::string& post);

  // Takes the write lock at once. A transaction that reads first could not wait for another player's write.
  SQLite::Transaction Begin() { return SQLite::Transaction(_database, SQLite::TransactionBehavior::IMMEDIATE); }

 private:
  // A digest of each row shows whether it is still as it was written.
  void Put(const std::string& id, const Json& data, bool isVouchedFor = true);
  bool IsAsWritten(const std::string& id, const std::string& text);
  Json RowData(SQLite::Statement& row);

  std::string NewId();
  SQLite::Statement Ask(const char* sql, std::initializer_list<std::string> values);
  SQLite::Database _database;
};

}  // namespace engine
