#include "game/server/backend_manager.h"

std::string BackendManager::UID() { return ""; }
