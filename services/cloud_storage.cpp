/*
 * Keeps stored files in a folder and their metadata in an SQLite table with one row for each path
 * and key. The constructor brings in the shipped files and metadata first; after that, reading and
 * changing both go through FileOf, which throws unless the path names an existing file.
 */
#include "services/cloud_storage.h"

#include "services/server_database.h"

namespace engine {
namespace {
namespace fs = std::filesystem;

fs::path UploadFiles(const std::string& serverFolder) {
  auto files = fs::path(serverFolder) / "storage";
  // This also makes the server folder itself. As _files is declared before _database, it happens
  // before the database is opened there.
  fs::create_directories(files);
  // With update_existing a shipped file replaces the stored one only if it is newer.
  if (auto source = Files::ContentFolder() + "/server/storage"; fs::exists(source))
    fs::copy(source, files, fs::copy_options::recursive | fs::copy_options::update_existing);
  return files;
}
}  // namespace

CloudStorage::CloudStorage(const std::string& serverFolder)
    : _files(UploadFiles(serverFolder)), _database(OpenServerDatabase(serverFolder + "/cloud_storage.sqlite")) {
  SQLite::Transaction transaction(_database);
  _database.exec("CREATE TABLE IF NOT EXISTS metadata (path TEXT, key TEXT, value TEXT, PRIMARY KEY (path, key))");
  auto pictures = Json::parse(Files::Read(_files / "pictures.json").value_or("{}"));
  for (auto& [path, metadata] : pictures.items())
    for (auto& [key, value] : metadata.items())
      Put("INSERT OR IGNORE INTO metadata VALUES (?, ?, ?)", path, key, ReadText(value));
  transaction.commit();
}

std::string CloudStorage::FileOf(const std::string& path) const {
  // Normalizing first shows where a path really leads: "a/../../b" becomes "../b" and is refused.
  auto place = fs::path(path).lexically_normal();
  if (place.empty() || place.is_absolute() || *place.begin() == ".." || !fs::is_regular_file(_files / place))
    throw std::runtime_error("nothing is stored as " + path);
  return _files / place;
}

std::string CloudStorage::Read(const std::string& path) const { return Files::Read(FileOf(path)).value(); }

TextMap CloudStorage::Metadata(const std::string& path) {
  // Called for its check alone: it throws if there is no such file.
  FileOf(path);
  SQLite::Statement row(_database, "SELECT key, value FROM metadata WHERE path = ? ORDER BY key");
  row.bind(1, path);
  TextMap metadata;
  while (row.executeStep()) metadata[row.getColumn(0).getString()] = row.getColumn(1).getString();
  return metadata;
}

void CloudStorage::SetMetadata(const std::string& path, const TextMap& metadata) {
  FileOf(path);
  for (auto& [key, text] : metadata) Put("INSERT OR REPLACE INTO metadata VALUES (?, ?, ?)", path, key, text);
}

void CloudStorage::Put(const char* sql, const std::string& path, const std::string& key, const std::string& text) {
  SQLite::Statement statement(_database, sql);
  statement.bind(1, path);
  statement.bind(2, key);
  statement.bind(3, text);
  statement.exec();
}

}  // namespace engine
