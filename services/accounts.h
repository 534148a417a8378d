#pragma once

#include "services/game_server.h"

namespace engine {

ENUM(CredentialState, Revoked, Authorized, NotFound, Transferred)

struct AccountRequest {
  bool IsSilent = false;      // with the device's own account, without asking the player
  std::string ClientId = {};  // the game's id at the platform
  std::string Nonce = {}, State = {};
};

struct AccountResult {
  std::string Token, Id, Name;
  std::string State;  // the same as in the request
  std::string Error;  // "Cancelled", "Revoked" or another one
};

// The platform's accounts.
namespace Accounts {
bool IsSupported(AccountType type);  // on this device
Answer<AccountResult> SignIn(AccountType type, const AccountRequest& request = {});
void SignOut(AccountType type);
Answer<CredentialState> CheckCredential(AccountType type, const std::string& id);  // may fail
}  // namespace Accounts

}  // namespace engine
