/*
 * Finds the user's home folder and the game's content folder.
 */
#include "game/data/folders.h"

#include <pwd.h>
#include <unistd.h>

std::string UserFolder() {
  if (auto home = std::getenv("HOME"); home && *home) return home;
  auto user = getpwuid(getuid());
  if (!user || !*user->pw_dir) throw std::runtime_error("who is logged in has no home folder");
  return user->pw_dir;
}

bool IsContentFolder(const std::filesystem::path& folder) {
  std::error_code error;
  // With an error code, a missing folder gives false instead of an exception.
  return std::filesystem::is_directory(folder / "scenes", error);
}

std::string FindContentFolder() {
  auto own = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  for (auto folder = own;; folder = folder.parent_path()) {
    if (IsContentFolder(folder / "content")) return folder / "content";
    // The root is its own parent, so without this check the loop would never end.
    if (folder == folder.root_path())
      throw std::runtime_error("there is no content folder in or above " + own.string());
  }
}
