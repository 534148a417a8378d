#pragma once

#include "services/game_server.h"

namespace engine {

struct AccountResult {
  std::string Token, Name, Error;
};

// The platform's accounts.
namespace Accounts {
bool IsSupported(AccountType type);  // on this device
Answer<AccountResult> SignIn(AccountType type, bool isSilent = false);
void SignOut(AccountType type);
}  // namespace Accounts

}  // namespace engine
