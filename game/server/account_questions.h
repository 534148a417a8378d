#pragma once

#include "services/game_server.h"

// What one of two cafes has, for who can keep only one.
struct CafeSummary {
  int Cafes = 0, Fame = 0, Gems = 0;
  DateTime LastPlayed;

  static CafeSummary OfDevice();
  static Task<CafeSummary> OfAccount(AccountType type, std::string token);  // without signing in to it
};

// What a change of the account asks on its way. Until the answer nothing has changed.
ENUM(AccountAnswer, Cancel, GoOn, KeepDeviceCafe, KeepAccountCafe)
using BackupQuestion = std::function<Answer<AccountAnswer>()>;  // the backup has failed: go on without it?
using CafeQuestion = std::function<Answer<AccountAnswer>(const CafeSummary& onDevice, const CafeSummary& inAccount)>;
