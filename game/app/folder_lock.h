#pragma once

// Keeps a second copy of the game away from a player's folder, for as long as it lives or until the game is killed.
class FolderLock {
 public:
  explicit FolderLock(const std::string& folder);  // throws when another one has it
  FolderLock(const FolderLock&) = delete;
  ~FolderLock();

 private:
  int _folder;
};
