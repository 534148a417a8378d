#pragma once

// Keeps a second copy of the game from using a player's folder, until it is destroyed or the game is killed.
class FolderLock {
 public:
  explicit FolderLock(const std::string& folder);  // throws if another copy is using it
  FolderLock(const FolderLock&) = delete;
  ~FolderLock();

 private:
  int _folder;
};
