#pragma once

#include "game/server/account_questions.h"

// What the player can do with the account. The first three block the player's touches while they run; when another game
// begins afterwards, they stay blocked.
struct AccountRequestResult {
  bool IsSuccess = false;
  std::string Message = {};   // why not, translated
  bool IsFirstLink = false;   // the guest's game is the account's now
  bool NeedsRestart = false;  // the game has to begin anew
  bool IsCancelled = false;   // by the player, before anything has changed
};

namespace AccountRequests {

Answer<AccountRequestResult> ChangeAccount(AccountType type, BackupQuestion withoutBackup, CafeQuestion whichCafe);
Answer<AccountRequestResult> SignOut(BackupQuestion withoutBackup);
Answer<AccountRequestResult> Withdraw();
Answer<std::string> UpdateNickName(const std::string& nickName);  // empty, or the term that tells why not

}  // namespace AccountRequests
