#pragma once

#include "game/server/backend_manager.h"

// Saves the player from deleting the guest's name letter by letter: the field is emptied when the player begins to
// type, and the name comes back if nothing was typed.
namespace GuestName {
inline void Hide(Property<std::string>& name) {
  if (name.Get() == BackendManager::GuestNickName()) name.Set("");
}
inline void Return(Property<std::string>& name) {
  if (name.Get().empty()) name.Set(BackendManager::UserNickName());
}
}  // namespace GuestName
