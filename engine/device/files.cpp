/*
 * Reads and writes whole files, and keeps the two folders that the rest of the program works in.
 * SetFolders must run before the folders are asked for or ReadContent is used, as both start out
 * empty. Write goes through a second file beside the target, so a reader finds either the old
 * contents or the new.
 */
#include <fcntl.h>
#include <unistd.h>

namespace engine::Files {
namespace {
std::string s_contentFolder, s_saveFolder;
}

void SetFolders(const std::string& contentFolder, const std::string& saveFolder) {
  s_contentFolder = contentFolder;
  s_saveFolder = saveFolder;
  if (!saveFolder.empty()) std::filesystem::create_directories(saveFolder);
}

std::string Folder() { return s_saveFolder; }
std::string ContentFolder() { return s_contentFolder; }

// An empty file gives an empty text, while one that cannot be opened gives no value.
std::optional<std::string> Read(const std::string& path) {
  std::unique_ptr<FILE, decltype(&std::fclose)> file(std::fopen(path.c_str(), "rbe"), std::fclose);
  if (!file) return {};
  std::string bytes;
  std::array<char, 1 << 16> piece;
  while (auto count = std::fread(piece.data(), 1, piece.size(), file.get())) bytes.append(piece.data(), count);
  // On Linux a folder can be opened for reading and only fread fails, so without this test it
  // would look like an empty file.
  if (std::ferror(file.get())) return {};  // a folder
  return bytes;
}

// A missing file gives no value, but malformed JSON throws.
std::optional<Json> ReadContent(const std::string& path) {
  auto text = Read(s_contentFolder + "/" + path);
  if (!text) return {};
  try {
    return Json::parse(*text);
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{}: {}", path, error.what()));
  }
}

void Write(const std::string& path, const std::string& bytes) {
  if (auto folder = std::filesystem::path(path).parent_path(); !folder.empty())
    std::filesystem::create_directories(folder);
  auto fail = [&] { throw std::system_error(errno, std::generic_category(), "cannot write " + path); };
  // In the same folder, and so on the same file system, where rename can replace the target in one
  // step.
  auto beside = path + ".new";
  int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
  if (file < 0) fail();
  size_t written = 0;
  // One call may take only part of the bytes, and a signal may interrupt it before it takes any.
  while (written < bytes.size()) {
    auto count = write(file, bytes.data() + written, bytes.size() - written);
    if (count < 0 && errno == EINTR) continue;
    if (count <= 0) {
      close(file);
      fail();
    }
    written += count;
  }
  bool isSafe = fsync(file) == 0;  // it must be on the disk before it replaces the old file
  if (close(file) != 0 || !isSafe) fail();
  std::filesystem::rename(beside, path);
}

// The ending includes the dot, as in ".json". A missing folder gives an empty map.
Times List(const std::string& folder, const std::string& ending) {
  Times files;
  if (!std::filesystem::is_directory(folder)) return files;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.is_regular_file() && entry.path().extension() == ending) files[entry.path()] = entry.last_write_time();
  return files;
}

// Climbs to the nearest folder that exists and asks there. If the space cannot be determined,
// available holds the largest number and the answer is true.
bool HasRoom(std::filesystem::path folder) {
  constexpr size_t smallSave = 1 << 20;  // bytes
  std::error_code error;
  while (folder.has_relative_path() && !std::filesystem::exists(folder, error)) folder = folder.parent_path();
  return std::filesystem::space(folder, error).available >= smallSave;
}

}  // namespace engine::Files
