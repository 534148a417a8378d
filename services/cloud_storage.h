#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

namespace engine {

// The cloud's own side of its stored files, in the server's folder: all who share that see the same. The files come
// from content/server/storage, their first metadata from pictures.json there. A path that names no file throws.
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
