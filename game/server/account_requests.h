#pragma once

#include "services/game_server.h"

// What the player can do with the account. The first three block the player's touches and all saving while they run;
// when the game has to begin anew afterwards, it stays blocked.
struct AccountRequestResult {
  bool IsSuccess = false;
  std::string Message = {};   // why not, translated
  bool IsFirstLink = false;   // the guest's game is the account's now
  bool NeedsRestart = false;  // another game begins
  bool IsCancelled = false;   // by the player, before anything has changed
};

namespace AccountRequests {

// Asked when the backup before a change has failed. True: go on without it.
using ResumeQuestion = std::function<Answer<bool>()>;

Answer<AccountRequestResult> ChangeAccount(AccountType type, ResumeQuestion ask);
Answer<AccountRequestResult> SignOut(ResumeQuestion ask);
Answer<AccountRequestResult> Withdraw();
Answer<std::string> UpdateNickName(const std::string& nickName);  // empty, or the term that tells why not

}  // namespace AccountRequests
