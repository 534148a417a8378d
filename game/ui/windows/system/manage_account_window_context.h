#pragma once

#include "services/game_server.h"

#include "game/server/account_requests.h"

ENUM(AccountPopupType, None, SignIn, SignOut, Withdraw, SignInResume, SignOutResume)

// The one popup for everything that concerns the account. Its type is set before the window opens.
class ManageAccountWindowContext : public Context {
 public:
  Property<AccountPopupType> PopupType;
  Property<bool> ShowGoogleSignInButton, ShowAppleSignInButton, ShowGuestSignInButton;
  Property<std::string> PlayerNumber;
  Property<std::string> WithdrawConfirmationText;  // the player types that number

  static void Open(AccountPopupType type);
  static Answer<bool> AskToResume(AccountPopupType question);  // without a backup

  void Initialize() override;
  void PressGoogleSignInConfirmButton() { SignIn(AccountType::Google); }
  void PressAppleSignInConfirmButton() { SignIn(AccountType::Apple); }
  void PressGuestSignInConfirmButton();
  void PressSignOutConfirmButton();
  void PressWithdrawConfirmButton();
  void PressResumeButton() { AnswerResume(true); }
  void PressCancelResumeButton() { AnswerResume(false); }
  void PressCancelButton();

 private:
  void Refresh();
  void SignIn(AccountType type);
  void OnAccountChanged(const AccountRequestResult& result);
  void OnSignOut(const AccountRequestResult& result);
  void AnswerResume(bool isResuming);
  std::optional<Answer<bool>> _resume;
};
