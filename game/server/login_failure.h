#pragma once

#include "game/server/backend_manager.h"

// The three with QUIT, CLOSED or UPDATE end the game, the others start it anew.
ENUM(LoginFailReason, RESTART_REQUESTED, QUIT_REQUESTED, SERVER_CLOSED, VERSION_UPDATE_REQUIRED, ACCESS_TOKEN_NOT_VALID,
     DEVICE_TIME_MANIPULATED, ACCOUNT_WITHDRAWN)

// What the player sees of a sign-in that failed.
struct LoginFailure {
  LoginFailReason Reason = LoginFailReason::RESTART_REQUESTED;
  std::string Title, Text;
  std::string Cause = {};  // with its codes, for the log

  static LoginFailure Of(const LoginResult& result);
};

// The server will never take the device's account again: the next start has to ask the player.
bool IsAccountRefused(const LoginResult& result, bool isGuest);
