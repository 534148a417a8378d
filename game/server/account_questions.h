#pragma once

#include "services/game_server.h"

#include "game/save/cafe_summary.h"

struct CafeOfAccount {
  CafeSummary Cafe;
  std::string Version;  // of the game that saved it

  static Task<CafeOfAccount> Read(AccountType type, std::string token);  // without signing in to it
};

// The questions that come up while the account changes. Nothing has changed until the player answers.
ENUM(AccountAnswer, Cancel, GoOn, KeepDeviceCafe, KeepAccountCafe)
using BackupQuestion = std::function<Answer<AccountAnswer>()>;  // the backup has failed: go on without it?
using CafeQuestion = std::function<Answer<AccountAnswer>(const CafeSummary& onDevice, const CafeSummary& inAccount)>;
