#pragma once

#include "game/server/backend_manager.h"

// QUIT_REQUESTED, SERVER_CLOSED and VERSION_UPDATE_REQUIRED end the game. The others restart it.
ENUM(LoginFailReason, RESTART_REQUESTED, QUIT_REQUESTED, SERVER_CLOSED, VERSION_UPDATE_REQUIRED, ACCESS_TOKEN_NOT_VALID,
     DEVICE_TIME_MANIPULATED, ACCOUNT_WITHDRAWN)

// What the player is told about a failed sign-in.
struct LoginFailure {
  LoginFailReason Reason = LoginFailReason::RESTART_REQUESTED;
  std::string Title, Text;
  std::string Cause = {};  // with its codes, for the log

  static LoginFailure Of(const LoginResult& result);
};

// Whether the server will never accept the device's account again, so that the next start has to ask the player.
bool IsAccountRefused(const LoginResult& result, bool isGuest);
