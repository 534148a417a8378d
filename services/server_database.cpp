/*
 * Opens a SQLite file that several games may use at once, and hands it out only after a quick
 * check of its contents. A busy file is tried again after a pause, and a damaged one is renamed so
 * that the next try creates an empty one. Other errors go straight to the caller.
 */
#include "services/server_database.h"

#include <sqlite3.h>

namespace engine {
namespace {

constexpr int PatienceMilliseconds = 5000;

SQLite::Database OpenFile(const std::string& path) {
  SQLite::Database database(path, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE, PatienceMilliseconds);
  database.exec("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
  if (auto state = database.execAndGet("PRAGMA quick_check(1)").getString(); state != "ok")
    throw SQLite::Exception(state, SQLITE_CORRUPT);
  return database;
}

}  // namespace

// SQLite does not wait by itself while another player is creating the file.
SQLite::Database OpenServerDatabase(const std::string& path) {
  constexpr int attempts = 100;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  for (int attempt = 1; attempt < attempts; attempt++) {
    try {
      return OpenFile(path);
    } catch (const SQLite::Exception& error) {
      if (error.getErrorCode() == SQLITE_BUSY) {
        // 5000 / 100 makes pauses of 50 ms, so 99 busy tries sleep for about 5 seconds in all.
        std::this_thread::sleep_for(std::chrono::milliseconds(PatienceMilliseconds / attempts));
        continue;
      }
      if (error.getErrorCode() != SQLITE_NOTADB && error.getErrorCode() != SQLITE_CORRUPT) throw;
      Log::Error("[Server] {}: {}; it is set aside", path, error.what());
      std::filesystem::rename(path, path + ".damaged");
      // These two belong to the renamed file and must not be applied to its successor.
      for (auto end : {"-wal", "-shm"}) std::filesystem::remove(path + end);
    }
  }
  return OpenFile(path);
}

}  // namespace engine
