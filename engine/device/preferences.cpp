/*
 * Keeps small values in an SQLite table, with a full copy in memory that answers the reads. A
 * change goes into Known at once and also into the batch of the frame, which WriteFrame hands to
 * the store. The store's thread commits it and then settles the answers that Save gave out. Known
 * and the frame's batch have no lock, so they must stay on one thread. Reading or changing a value
 * throws until Open has run; TextIn does without it, as it opens a database of its own.
 */
#include <SQLiteCpp/SQLiteCpp.h>

#include <sqlite3.h>

#include "engine/core/lockstep.h"
#include "engine/device/closed_preferences.h"
#include "engine/device/stored_preferences.h"

namespace engine::Preferences {
namespace {

constexpr auto FileName = "/preferences.db";

using Value = std::variant<std::monostate, int, float, std::string>;  // monostate: deleted
using Values = std::map<std::string, Value>;

// The changes of one frame, and the answers that wait for them.
struct Batch {
  Values Changes;
  std::vector<Answer<>> Answers;
  bool IsEmpty() const { return Changes.empty() && Answers.empty(); }
  // The later change of a key wins. The answers of both batches are kept, since one transaction
  // now covers them all.
  void Add(Batch&& later) {
    for (auto& [key, value] : later.Changes) Changes[key] = std::move(value);
    std::ranges::move(later.Answers, std::back_inserter(Answers));
  }
};

// The database. Its own thread writes the batches, so slow work elsewhere never delays them. Each batch is one
// transaction. Batches that are waiting are merged.
class Store {
 public:
  explicit Store(const std::string& path) : _path(path) {
    try {
      OpenFile();
    } catch (const SQLite::Exception& error) {
      // Only a file that is damaged or no database at all is replaced. Any other error leaves it
      // in place and is thrown on.
      if (error.getErrorCode() != SQLITE_NOTADB && error.getErrorCode() != SQLITE_CORRUPT) throw;
      Log::Error("[Preferences] {}: {}; it is set aside as {}.damaged", path, error.what(), path);
      SetAside();
      OpenFile();
    }
    // Started last, when the file is open and Known is filled, so loading needs no lock.
    _thread = std::thread([this] { Work(); });
  }
  ~Store() {
    {
      std::lock_guard guard(_lock);
      _isEnding = true;
    }
    _changed.notify_all();
    // Work ends only when nothing is waiting, so batches handed over earlier are still tried
    // before this returns.
    _thread.join();
  }

  void Write(Batch batch) {
    {
      std::lock_guard guard(_lock);
      _waiting.Add(std::move(batch));
    }
    _changed.notify_all();
  }
  void WaitUntilWritten() {
    std::unique_lock guard(_lock);
    // Work takes a batch out of _waiting before it commits it, so an empty _waiting alone does not
    // mean that the work is done. A failed commit ends the wait too; only the answers tell of the
    // failure.
    _changed.wait(guard, [this] { return _waiting.IsEmpty() && !_isWriting; });
  }

  Values Known;  // everything stored, including changes not yet written

 private:
  void OpenFile() {
    _database.reset();
    _database = std::make_unique<SQLite::Database>(_path, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE, 1000);
    // The check gives "ok" or the first problem. The problem is thrown as corruption, so that the
    // constructor sets the file aside just as when SQLite itself reports damage.
    if (auto state = _database->execAndGet("PRAGMA quick_check(1)").getString(); state != "ok")
      throw SQLite::Exception(state, SQLITE_CORRUPT);
    // Nothing is lost if this goes wrong: an empty table can be made again.
    _database->exec("PRAGMA synchronous = OFF");
    _database->exec("PRAGMA journal_mode = WAL");
    // Value has no declared type, so SQLite keeps the kind that was bound, and the loop below can
    // tell whole numbers, floats and text apart.
    _database->exec("CREATE TABLE IF NOT EXISTS Preferences (Key TEXT PRIMARY KEY, Value) WITHOUT ROWID");
    SQLite::Statement rows(*_database, "SELECT Key, Value FROM Preferences");
    Known.clear();
    while (rows.executeStep()) {
      auto value = rows.getColumn(1);
      auto& known = Known[rows.getColumn(0).getString()];
      if (value.isInteger())
        known = value.getInt();
      else if (value.isFloat())
        known = static_cast<float>(value.getDouble());
      else
        known = value.getString();
    }
  }

  void SetAside() {
    _database.reset();
    std::filesystem::rename(_path, _path + ".damaged");
    // These belong to the old database and must not be found beside the new one.
    for (auto end : {"-wal", "-shm"}) std::filesystem::remove(_path + end);
  }

  void Work() {
    for (std::unique_lock guard(_lock);;) {
      _changed.wait(guard, [this] { return _isEnding || !_waiting.IsEmpty(); });
      if (_waiting.IsEmpty()) return;
      // The batch is taken under the lock but committed without it, so Write need not wait for the
      // disk. What arrives meanwhile gathers in _waiting for the next round.
      auto batch = std::exchange(_waiting, {});
      _isWriting = true;
      guard.unlock();
      Commit(batch);
      guard.lock();
      _isWriting = false;
      _changed.notify_all();
    }
  }

  void Commit(const Batch& batch) {
    // Changes stay in _unwritten until a transaction succeeds. If A = 1 fails and B = 2 follows,
    // the next transaction writes both; had A = 3 followed, only the 3 would be written. A Save
    // without changes tries them again as well.
    for (auto& [key, value] : batch.Changes) _unwritten[key] = value;
    try {
      if (!_unwritten.empty()) WriteChanges();
      _unwritten.clear();
      _isFailing = false;
      for (auto& answer : batch.Answers) answer.Give();
    } catch (const std::exception& error) {
      if (!std::exchange(_isFailing, true)) Log::Error("[Preferences] {}: {}", _path, error.what());
      // The changes themselves are not dropped, so a later batch may still store them.
      for (auto& answer : batch.Answers) answer.Fail(std::current_exception());
    }
  }

  void WriteChanges() {
    // OpenFile turned this off. Now a commit has to reach the disk before its answers are given.
    // SQLite does not allow the switch within a transaction, so it comes first.
    _database->exec("PRAGMA synchronous = FULL");
    // If anything below throws before the commit, its destructor rolls everything back.
    SQLite::Transaction transaction(*_database);
    SQLite::Statement set(*_database, "INSERT OR REPLACE INTO Preferences VALUES (?, ?)");
    SQLite::Statement remove(*_database, "DELETE FROM Preferences WHERE Key = ?");
    for (auto& [key, value] : _unwritten) {
      // A deletion binds only the key, since none of the three kinds below matches monostate.
      auto& statement = std::holds_alternative<std::monostate>(value) ? remove : set;
      statement.bind(1, key);
      if (auto number = std::get_if<int>(&value)) statement.bind(2, *number);
      if (auto number = std::get_if<float>(&value)) statement.bind(2, *number);
      if (auto text = std::get_if<std::string>(&value)) statement.bind(2, *text);
      statement.exec();
      // SQLite refuses to bind new values to a statement that has run and has not been reset.
      statement.reset();
    }
    transaction.commit();
  }

  std::string _path;
  std::unique_ptr<SQLite::Database> _database;
  // Guards _waiting, _isWriting and _isEnding. Once the thread runs, the database, _unwritten and
  // _isFailing are used by it alone.
  std::mutex _lock;
  // Serves both the writing thread and those that wait for it, so notify_all is needed: waking
  // just one could wake the wrong one.
  std::condition_variable _changed;
  Batch _waiting;
  Values _unwritten;        // including changes that an earlier transaction failed to write
  bool _isFailing = false;  // logged only once
  bool _isWriting = false, _isEnding = false;
  std::thread _thread;
};

std::unique_ptr<Store> s_store;
Batch s_frame;  // the changes of this frame

Store& TheStore() {
  if (!s_store) throw std::logic_error("the preferences are not open");
  return *s_store;
}

template <class T>
T Get(const std::string& key, const T& missing) {
  auto found = TheStore().Known.find(key);
  if (found == TheStore().Known.end()) return missing;
  auto value = std::get_if<T>(&found->second);
  return value ? *value : missing;
}

void Set(const std::string& key, Value value) {
  // A new key starts as monostate, which equals no number or text, so its first value always
  // counts as a change.
  auto& known = TheStore().Known[key];
  if (known == value) return;
  known = value;
  s_frame.Changes[key] = std::move(value);
}

void WriteFrame() {
  if (!s_store || s_frame.IsEmpty()) return;
  bool isAwaited = !s_frame.Answers.empty();
  s_store->Write(std::exchange(s_frame, {}));
  // In lockstep, a frame with a Save in it does not go on until its batch has been tried.
  if (isAwaited && Lockstep::IsOn()) s_store->WaitUntilWritten();
}

}  // namespace

int GetInt(const std::string& key, int missing) { return Get(key, missing); }
float GetFloat(const std::string& key, float missing) { return Get(key, missing); }
std::string GetText(const std::string& key, const std::string& missing) { return Get(key, missing); }
void SetInt(const std::string& key, int value) { Set(key, value); }
void SetFloat(const std::string& key, float value) { Set(key, value); }
void SetText(const std::string& key, const std::string& value) { Set(key, value); }
bool Has(const std::string& key) { return TheStore().Known.contains(key); }

void Delete(const std::string& key) {
  // Deleting an unknown key writes nothing.
  if (TheStore().Known.erase(key)) s_frame.Changes[key] = {};
}

void DeleteAll() {
  // Each key is recorded as a deletion, so one that is set again in the same frame simply replaces
  // its own.
  for (auto& entry : std::exchange(TheStore().Known, {})) s_frame.Changes[entry.first] = {};
}

std::vector<std::string> Keys() {
  auto keys = std::views::keys(TheStore().Known);
  return {keys.begin(), keys.end()};
}

// An unknown key throws before anything has changed, and a value already under the new key is
// replaced. Both changes land in the same batch, so they are stored together or not at all.
void Rename(const std::string& key, const std::string& newKey) {
  auto value = TheStore().Known.at(key);
  Delete(key);
  Set(newKey, std::move(value));
}

Answer<> Save() {
  Answer<> answer;
  answer.OnWait([] {
    // WaitUntilWritten knows only the batches that the store already has, so this frame's must be
    // handed over first.
    WriteFrame();
    TheStore().WaitUntilWritten();
  });
  s_frame.Answers.push_back(answer);
  return answer;
}

std::string TextIn(const std::string& folder, const std::string& key) {
  // An error in the first mode leads to the second, and an error in both gives an empty text, just
  // like a missing key.
  for (auto way : {"mode=ro", "immutable=1"})
    try {  // the second mode needs no extra files, but misses the latest changes
      SQLite::Database database("file:" + folder + FileName + "?" + way, SQLite::OPEN_READONLY | SQLite::OPEN_URI);
      SQLite::Statement row(database, "SELECT Value FROM Preferences WHERE Key = ?");
      row.bind(1, key);
      return row.executeStep() ? row.getColumn(0).getString() : "";
    } catch (const SQLite::Exception&) {
    }
  return "";
}

void Open(const std::string& folder) {
  // Sends pending changes to the store that is still open, before another takes its place.
  Close();
  s_store = std::make_unique<Store>(folder.empty() ? ":memory:" : folder + FileName);
}

void Close() {
  // Comes before the reset, whose destructor waits for the writing thread to finish this batch
  // too.
  WriteFrame();
  s_store.reset();
}

}  // namespace engine::Preferences

void engine::FrameSteps::SavePreferences() { Preferences::WriteFrame(); }
