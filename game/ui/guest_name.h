#pragma once

#include "game/server/backend_manager.h"

// Nobody wants to erase the guest's name letter by letter: it leaves the field when the player begins to type, and
// comes back when nothing was typed.
namespace GuestName {
inline void Hide(Property<std::string>& name) {
  if (name.Get() == BackendManager::GuestNickName()) name.Set("");
}
inline void Return(Property<std::string>& name) {
  if (name.Get().empty()) name.Set(BackendManager::UserNickName());
}
}  // namespace GuestName
