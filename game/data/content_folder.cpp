/*
 * Finds the game's content by walking up from the folder of the running executable, which Linux
 * links at /proc/self/exe. A content folder counts only if it holds a scenes folder.
 */
#include "game/data/content_folder.h"

bool IsContentFolder(const std::filesystem::path& folder) {
  std::error_code error;
  // With the error code, an unreadable path counts as no folder instead of throwing.
  return std::filesystem::is_directory(folder / "scenes", error);
}

std::string FindContentFolder() {
  auto own = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  for (auto folder = own;; folder = folder.parent_path()) {
    if (IsContentFolder(folder / "content")) return folder / "content";
    // The root is its own parent, so the loop would never end without this test.
    if (folder == folder.root_path())
      throw std::runtime_error("there is no content folder in or above " + own.string());
  }
}
