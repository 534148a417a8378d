#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

namespace engine {

// The cloud's own side of its stored files. They are in the server's folder, so all players who share that folder see
// the same files. The files come from content/server/storage, their first metadata from pictures.json there. Throws if
// there is no file at the path.
class CloudStorage {
 public:
  explicit CloudStorage(const std::string& serverFolder);

  std::string Read(const std::string& path) const;
  TextMap Metadata(const std::string& path);
  void SetMetadata(const std::string& path, const TextMap& metadata);

 private:
  std::string FileOf(const std::string& path) const;
  void Put(const char* sql, const std::string& path, const std::string& key, const std::string& text);

  std::filesystem::path _files;
  SQLite::Database _database;
};

}  // namespace engine
