/*
 * Takes an exclusive flock on the folder itself without waiting, and holds it for as long as the
 * descriptor is open.
 */
#include "game/app/folder_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "game/app/start/start_card.h"
#include "texts/Backend.h"

// If the file system does not support locks, the game runs without one.
FolderLock::FolderLock(const std::string& folder) : _folder(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
  if (_folder < 0) throw std::system_error(errno, std::generic_category(), "cannot open " + folder);
  if (flock(_folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  // The destructor does not run when the constructor throws, so the descriptor has to be closed
  // here.
  close(_folder);
  throw StartCard::NoGame("the game is already running in " + folder, ScriptTerms::Backend::Already_Open,
                          ScriptTerms::Backend::Already_Open_Exp);
}

FolderLock::~FolderLock() { close(_folder); }
