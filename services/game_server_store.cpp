/*
 * Does the server's bookkeeping with short SQL statements, which the methods send through Ask;
 * nothing is cached between calls. An account's inDate ties it to its links, rows, logs and
 * received posts. Row data is JSON text that Put stores together with a digest among the facts,
 * and RowData compares the two when Rows reads. Methods that write in several steps open no
 * transaction themselves, so a caller that needs all or nothing holds the one from Begin.
 */
#include "services/game_server_store.h"

#include <random>

#include "engine/assets/catalog.h"
#include "services/game_server.h"
#include "services/server_database.h"

namespace engine {
namespace {
std::string RandomId(size_t length = 32) {
  std::random_device source;  // not the game's own random numbers, which can be repeated
  std::string id;
  while (id.size() < length) id += fmt::format("{:08x}", source());
  return id.substr(0, length);
}

GameServerStore::Account ReadAccount(SQLite::Statement& row) {
  GameServerStore::Account account;
  account.Id = row.getColumn("id").getString();
  account.InDate = row.getColumn("inDate").getString();
  account.Nickname = row.getColumn("nickname").getString();
  account.Country = row.getColumn("country").getString();
  account.GuestId = row.getColumn("guest").getString();
  account.Token = row.getColumn("token").getString();
  account.IsWithdrawn = row.getColumn("withdrawn").getInt();
  account.IsBlocked = row.getColumn("blocked").getInt();
  return account;
}

std::string DigestKey(const std::string& rowId) { return "digest/" + rowId; }
}  // namespace

GameServerStore::GameServerStore(const std::string& folder)
    : _database(OpenServerDatabase(folder + "/game_server.sqlite")) {
  // IF NOT EXISTS leaves existing tables as they are, so a column added here does not reach an
  // older file. The primary keys carry rules: a platform id has one account, and an account is
  // given up at most once.
  _database.exec(
      "CREATE TABLE IF NOT EXISTS accounts (inDate TEXT PRIMARY KEY, id TEXT UNIQUE, nickname TEXT DEFAULT '',"
      " country TEXT DEFAULT '', guest TEXT DEFAULT '', withdrawn TEXT DEFAULT '0', blocked TEXT DEFAULT '0', token "
      "TEXT DEFAULT '');"
      "CREATE TABLE IF NOT EXISTS links (type TEXT, platform TEXT, account TEXT, PRIMARY KEY (type, platform));"
      "CREATE TABLE IF NOT EXISTS given_up (account TEXT PRIMARY KEY, successor TEXT);"
      "CREATE TABLE IF NOT EXISTS rows (id TEXT PRIMARY KEY, name TEXT, owner TEXT, data TEXT);"
      "CREATE INDEX IF NOT EXISTS owned ON rows (name, owner);"
      "CREATE TABLE IF NOT EXISTS facts (key TEXT PRIMARY KEY, value TEXT);"
      "CREATE TABLE IF NOT EXISTS logs (owner TEXT, type TEXT, data TEXT, written TEXT, days TEXT);"
      "CREATE TABLE IF NOT EXISTS received (owner TEXT, post TEXT, PRIMARY KEY (owner, post));");
}

// Binds all values as text, in order from place 1, so numbers come as strings. The statement has
// not run yet: the caller steps through it or calls exec.
SQLite::Statement GameServerStore::Ask(const char* sql, std::initializer_list<std::string> values) {
  SQLite::Statement statement(_database, sql);
  int place = 1;
  for (auto& value : values) statement.bind(place++, value);
  return statement;
}

// An id is the time at which it was made, and is never used twice.
std::string GameServerStore::NewId() {
  auto moment = Clock::UtcNow();
  // Moves on by 1 ms until no row and no account has the id: with .005 taken, the next is .006.
  // The width is fixed, so sorting by id sorts by time. Nothing reserves the id before its insert;
  // the lock from Begin keeps other connections out until then.
  for (;; moment = moment + std::chrono::milliseconds(1)) {
    auto id = moment.Text(ServerTimeFormat);
    if (!Ask("SELECT 1 FROM rows WHERE id = ?1 UNION SELECT 1 FROM accounts WHERE inDate = ?1", {id}).executeStep())
      return id;
  }
}

GameServerStore::Account GameServerStore::AddAccount() {
  Account account;
  account.InDate = NewId();
  account.Id = RandomId(12);  // it becomes part of the nickname
  account.GuestId = RandomId();
  Ask("INSERT INTO accounts (inDate, id, guest) VALUES (?, ?, ?)", {account.InDate, account.Id, account.GuestId})
      .exec();
  return account;
}

std::optional<GameServerStore::Account> GameServerStore::FindAccount(const std::string& column,
                                                                     const std::string& value) {
  // A column name cannot be bound like a value, so only names from this list get into the SQL;
  // another one finds nothing. An empty value matches an account whose column is blank, as guest
  // is after GiveUp.
  for (auto known : {"inDate", "id", "guest", "nickname", "token"}) {
    if (column != known) continue;
    auto row = Ask(fmt::format("SELECT * FROM accounts WHERE {} = ?", known).c_str(), {value});
    if (row.executeStep()) return ReadAccount(row);
  }
  return {};
}

void GameServerStore::SetAccount(const std::string& inDate, const std::string& column, const std::string& value) {
  for (auto known : {"nickname", "country", "guest", "withdrawn", "blocked"})
    if (column == known)
      Ask(fmt::format("UPDATE accounts SET {} = ? WHERE inDate = ?", known).c_str(), {value, inDate}).exec();
}

std::string GameServerStore::OpenSession(const std::string& inDate) {
  auto token = RandomId();
  Ask("UPDATE accounts SET token = ? WHERE inDate = ?", {token, inDate}).exec();
  return token;
}

std::optional<GameServerStore::Account> GameServerStore::FindLinked(int type, const std::string& platformId) {
  auto row = Ask("SELECT accounts.* FROM links JOIN accounts ON account = inDate WHERE type = ? AND platform = ?",
                 {std::to_string(type), platformId});
  if (!row.executeStep()) return {};
  return ReadAccount(row);
}

bool GameServerStore::IsLinked(const std::string& inDate) {
  return Ask("SELECT 1 FROM links WHERE account = ?", {inDate}).executeStep();
}

// If the platform id is already linked, the primary key makes this INSERT throw. To move it,
// Unlink its old account first, which drops that account's links of every type.
void GameServerStore::Link(int type, const std::string& platformId, const std::string& inDate) {
  Ask("INSERT INTO links VALUES (?, ?, ?)", {std::to_string(type), platformId, inDate}).exec();
}

void GameServerStore::Unlink(const std::string& inDate) { Ask("DELETE FROM links WHERE account = ?", {inDate}).exec(); }

// Keeps the table flat, so that SuccessorOf needs one lookup. If A was given up for B, and B now
// is for C, the UPDATE turns A's successor into C and the INSERT adds B with C.
void GameServerStore::GiveUp(const std::string& inDate, const std::string& successor) {
  SetAccount(inDate, "guest", "");
  Ask("UPDATE given_up SET successor = ? WHERE successor = ?", {successor, inDate}).exec();
  Ask("INSERT INTO given_up VALUES (?, ?)", {inDate, successor}).exec();
}

std::vector<std::string> GameServerStore::GivenUpFor(const std::string& successor) {
  std::vector<std::string> accounts;
  // Later inserts have higher rowids, and the UPDATE in GiveUp keeps them: C gets B first, then A.
  auto row = Ask("SELECT account FROM given_up WHERE successor = ? ORDER BY rowid DESC", {successor});
  while (row.executeStep()) accounts.push_back(row.getColumn(0).getString());
  return accounts;
}

std::string GameServerStore::SuccessorOf(const std::string& inDate) {
  auto row = Ask("SELECT successor FROM given_up WHERE account = ?", {inDate});
  return row.executeStep() ? row.getColumn(0).getString() : "";
}

// Rows older than the digests are trusted.
bool GameServerStore::IsAsWritten(const std::string& id, const std::string& text) {
  auto digest = Fact(DigestKey(id));
  return digest.empty() || digest == DigestOf(text);
}

// Only updates, so the row has to exist. The digest is taken from the very text that is stored.
// Without vouching the old digest stays, and a row that did not match it remains marked.
void GameServerStore::Put(const std::string& id, const Json& data, bool isVouchedFor) {
  auto text = data.dump();
  Ask("UPDATE rows SET data = ? WHERE id = ?", {text, id}).exec();
  if (isVouchedFor) SetFact(DigestKey(id), DigestOf(text));
}

// If a row is no longer a JSON object, the mark holds its text.
Json GameServerStore::RowData(SQLite::Statement& row) {
  auto id = row.getColumn("id").getString();
  auto text = row.getColumn("data").getString();
  // Broken text gives a discarded value instead of an exception, and that is no object. The mark
  // is thus the raw text of an unreadable row, but true for one that merely differs from its
  // digest.
  auto data = Json::parse(text, nullptr, false);
  if (!data.is_object())
    data = Json{{DamagedRowMark, text}};
  else if (!IsAsWritten(id, text))
    data[DamagedRowMark] = true;
  // Set last, so that columns of the same names in the data cannot hide the real id and owner.
  data["inDate"] = id;
  data["owner_inDate"] = row.getColumn("owner").getString();
  return data;
}

std::string GameServerStore::Insert(const std::string& table, const std::string& owner, const Json& data) {
  auto id = NewId();
  // Put can only update, so the row goes in first with empty data.
  Ask("INSERT INTO rows VALUES (?, ?, ?, '')", {id, table, owner}).exec();
  Put(id, data);
  return id;
}

// False if the owner has no such row in this table. The merge is one level deep: {"a": 1, "b": 2}
// with {"b": 3} becomes {"a": 1, "b": 3}, but a nested object is replaced whole. Put vouches for
// the result, so its digest matches again.
bool GameServerStore::Update(const std::string& table, const std::string& owner, const std::string& id,
                             const Json& data) {
  auto row = Ask("SELECT data FROM rows WHERE name = ? AND owner = ? AND id = ?", {table, owner, id});
  if (!row.executeStep()) return false;
  auto stored = Json::parse(row.getColumn(0).getString(), nullptr, false);
  row.reset();
  if (!stored.is_object()) stored = Json::object();  // nothing usable is left of it
  stored.update(data);                               // columns that are not sent stay
  Put(id, stored);
  return true;
}

bool GameServerStore::Delete(const std::string& table, const std::string& owner, const std::string& id) {
  // Without an id, all of the owner's rows in this table go. exec returns how many were deleted,
  // so none gives false.
  if (id.empty()) return Ask("DELETE FROM rows WHERE name = ? AND owner = ?", {table, owner}).exec();
  return Ask("DELETE FROM rows WHERE name = ? AND owner = ? AND id = ?", {table, owner, id}).exec();
}

std::vector<Json> GameServerStore::Rows(const std::string& table, const std::string& owner, int limit) {
  std::vector<Json> rows;
  auto row =
      Ask("SELECT * FROM rows WHERE name = ? AND owner = ? ORDER BY id LIMIT ?", {table, owner, std::to_string(limit)});
  while (row.executeStep()) rows.push_back(RowData(row));
  return rows;
}

// Takes no owner, because other players' rows can be raised too. Unlike in Update, text that is
// not JSON makes the parse throw.
bool GameServerStore::Raise(const std::string& table, const std::string& id, const std::string& column) {
  auto row = Ask("SELECT data FROM rows WHERE name = ? AND id = ?", {table, id});
  if (!row.executeStep()) return false;
  auto text = row.getColumn(0).getString();
  auto data = Json::parse(text);
  row.reset();
  auto& value = data[column];
  // A missing or null column counts as 0 and becomes 1. The bound of INT_MAX - 1 leaves room for
  // the 1 that is added.
  value = (value.is_null() ? 0 : ReadWhole(value, 0, INT_MAX - 1)) + 1;
  Put(id, data, IsAsWritten(id, text));  // a damaged row stays marked as damaged
  return true;
}

std::string GameServerStore::Fact(const std::string& key) {
  auto row = Ask("SELECT value FROM facts WHERE key = ?", {key});
  return row.executeStep() ? row.getColumn(0).getString() : "";
}

void GameServerStore::SetFact(const std::string& key, const std::string& value) {
  Ask("INSERT OR REPLACE INTO facts VALUES (?, ?)", {key, value}).exec();
}

void GameServerStore::AddLog(const std::string& owner, const std::string& type, const Json& data, int days) {
  auto text = data.dump(-1, ' ', false, Json::error_handler_t::replace);  // it may contain damaged text
  Ask("INSERT INTO logs VALUES (?, ?, ?, ?, ?)",
      {owner, type, text, Clock::UtcNow().Text("yyyyMMddHHmmss"), std::to_string(days)})
      .exec();
}

std::set<std::string> GameServerStore::ReceivedPosts(const std::string& owner) {
  std::set<std::string> posts;
  auto row = Ask("SELECT post FROM received WHERE owner = ?", {owner});
  while (row.executeStep()) posts.insert(row.getColumn(0).getString());
  return posts;
}

// A repeated call changes nothing: owner and post form the primary key, and IGNORE drops the
// duplicate.
void GameServerStore::ReceivePost(const std::string& owner, const std::string& post) {
  Ask("INSERT OR IGNORE INTO received VALUES (?, ?)", {owner, post}).exec();
}

}  // namespace engine
