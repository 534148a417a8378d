#pragma once

#include "game/server/account_questions.h"

// What the player can do with the account. ChangeAccount, SignOut and Withdraw block touches while they run. Touches
// stay blocked if the game then restarts with another save.
struct AccountRequestResult {
  bool IsSuccess = false;
  std::string Message = {};   // why it failed, translated
  bool IsFirstLink = false;   // the guest's cafe now belongs to the account
  bool NeedsRestart = false;  // the game has to restart
  bool IsCancelled = false;   // by the player, before anything has changed
};

namespace AccountRequests {

Answer<AccountRequestResult> ChangeAccount(AccountType type, BackupQuestion withoutBackup, CafeQuestion whichCafe);
Answer<AccountRequestResult> SignOut(BackupQuestion withoutBackup);
Answer<AccountRequestResult> Withdraw();
Answer<std::string> UpdateNickName(const std::string& nickName);  // empty, or the term that says why it failed

}  // namespace AccountRequests
