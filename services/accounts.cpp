/*
 * Plays the part of the platform's sign-in, with a card that offers a fixed set of people. The
 * choice is kept in one file per account type, which silent sign-ins and credential checks read
 * later and signing out removes. Tests can disturb both requests through Faults.
 */
#include "services/accounts.h"

#include "services/card.h"
#include "services/digest.h"
#include "services/faults.h"

namespace engine::Accounts {
namespace {

const std::vector<std::string> People = {"Mocha", "Biscuit", "Clementine"};

// The account that the device itself is signed in with, whatever the game has stored.
std::string File(AccountType type) { return fmt::format("{}/{}_account.txt", Files::Folder(), EnumName(type)); }

// The id depends on nothing but type and name, so the same choice gives the same id each time.
// CheckCredential relies on this when it compares ids.
AccountResult ResultFor(AccountType type, const std::string& name, const std::string& state = "") {
  auto token = fmt::format("{}:{}", EnumName(type), name);
  return {.Token = token, .Id = AsGuid(DigestOf(token)), .Name = name, .State = state};
}

Task<AccountResult> Choose(AccountType type, std::string state) {
  auto buttons = People;
  buttons.push_back("Cancel");
  int chosen = co_await Card::Ask(EnumName(type), "Sign in as", buttons);
  // Cancel comes after the people, so its index equals their number: 3 for three people. A
  // negative answer means that no button was pressed.
  if (chosen < 0 || chosen >= std::ssize(People)) co_return AccountResult{.Error = "Cancelled"};
  Files::Write(File(type), People[chosen]);
  co_return ResultFor(type, People[chosen], state);
}

}  // namespace

bool IsSupported(AccountType type) { return type == AccountType::Google || Device::Platform() == "iPhone"; }

Answer<AccountResult> SignIn(AccountType type, const AccountRequest& request) {
  auto disturbance = Faults::Of("Accounts.SignIn");
  // A request that is to fail skips the card, even when it is not silent.
  if (!disturbance.IsFailing && !request.IsSilent) return Begin(Choose(type, request.State));
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing)
      return AccountResult{.Error = disturbance.Answer.is_string() ? disturbance.Answer.get<std::string>() : "Unknown"};
    auto name = Files::Read(File(type));
    return name ? ResultFor(type, *name, request.State) : AccountResult{.Error = "Revoked"};
  });
}

void SignOut(AccountType type) { std::filesystem::remove(File(type)); }

Answer<CredentialState> CheckCredential(AccountType type, const std::string& id) {
  auto disturbance = Faults::Of("Accounts.CheckCredential");
  return Faults::Reply(disturbance, [=] {
    // A string from the disturbance decides the result before anything else is looked at. It must
    // name a CredentialState, or value() throws.
    if (disturbance.Answer.is_string())
      return ParseEnum<CredentialState>(disturbance.Answer.get<std::string>()).value();
    if (disturbance.IsFailing) throw std::runtime_error("the platform does not answer");
    auto name = Files::Read(File(type));
    if (!name) return CredentialState::Revoked;
    return ResultFor(type, *name).Id == id ? CredentialState::Authorized : CredentialState::NotFound;
  });
}

}  // namespace engine::Accounts
