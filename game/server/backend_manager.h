#pragma once

#include "game/foundation/singleton.h"

// Talks to the game server.
class BackendManager : public Singleton<BackendManager> {
 public:
  static std::string UID();  // of the player who is signed in, else empty
};
