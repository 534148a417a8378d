#pragma once

#include "game/foundation/singleton.h"
#include "game/server/login_failure.h"

// Tells the player what went wrong with the server or the account, and ends or restarts the game if necessary.
class ServerMessages : public Singleton<ServerMessages> {
 protected:
  void OnAwake() override;

 private:
  static Task<> TellFault(ServerFault fault);
  static Task<> TellLoginFailure(LoginFailure failure);
  Routine _tellingFault;  // the first one ends the game
};
