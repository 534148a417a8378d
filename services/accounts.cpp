#include "services/accounts.h"

#include "services/card.h"
#include "services/faults.h"

namespace engine::Accounts {
namespace {

const std::vector<std::string> People = {"Mocha", "Biscuit", "Clementine"};

// The account that the device is signed in with, whatever the game keeps.
std::string File(AccountType type) { return fmt::format("{}/{}_account.txt", Files::Folder(), EnumName(type)); }

AccountResult ResultFor(AccountType type, const std::string& name) {
  return {.Token = fmt::format("{}:{}", EnumName(type), name), .Name = name};
}

Task<AccountResult> Choose(AccountType type) {
  auto buttons = People;
  buttons.push_back("Cancel");
  int chosen = co_await Card::Ask(EnumName(type), "Sign in as", buttons);
  if (chosen < 0 || chosen >= std::ssize(People)) co_return AccountResult{.Error = "Cancelled"};
  Files::Write(File(type), People[chosen]);
  co_return ResultFor(type, People[chosen]);
}

}  // namespace

bool IsSupported(AccountType type) { return type == AccountType::Google; }

Answer<AccountResult> SignIn(AccountType type, bool isSilent) {
  auto disturbance = Faults::Of("Accounts.SignIn");
  if (!disturbance.IsFailing && !isSilent) return Begin(Choose(type));
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing)
      return AccountResult{.Error = disturbance.Answer.is_string() ? disturbance.Answer.get<std::string>() : "Unknown"};
    auto name = Files::Read(File(type));
    return name ? ResultFor(type, *name) : AccountResult{.Error = "Revoked"};
  });
}

void SignOut(AccountType type) { std::filesystem::remove(File(type)); }

}  // namespace engine::Accounts
