#pragma once

#include "services/game_server.h"

#include "game/server/account_requests.h"
#include "game/ui/context_control.h"

ENUM(AccountPopupType, None, SignIn, SignOut, Withdraw, SignInResume, SignOutResume, TwoCafes)

// The one popup for everything that concerns the account. Its type is set before the window opens.
class ManageAccountWindowContext : public Context, public ICustomBackButton {
 public:
  Property<AccountPopupType> PopupType;
  Property<bool> IsLeavable;  // with the cross or the back key, which changes nothing
  Property<bool> ShowGoogleSignInButton, ShowAppleSignInButton, ShowGuestSignInButton;
  Property<bool> HasCafeInAccount;                    // players who were signed out find it there
  Property<std::string> CafeOnDevice, CafeInAccount;  // what each of them has
  Property<std::string> PlaceOfOtherCafe;
  Property<bool> AreOnTwoDevices;  // the account's cafe comes from another device
  Property<std::string> PlayerNumber;
  Property<std::string> WithdrawConfirmationText;  // the player types that number

  static void Open(AccountPopupType type);
  // Asked at the start, if the game was played on two devices since they last agreed. The player must answer.
  static Task<bool> KeepCafeOfDevice(CafeSummary onDevice, CafeSummary onServer);

  void Initialize() override;
  void PressGoogleSignInConfirmButton() { SignIn(AccountType::Google); }
  void PressAppleSignInConfirmButton() { SignIn(AccountType::Apple); }
  void PressGuestSignInConfirmButton();
  void PressSignOutConfirmButton();
  void PressWithdrawConfirmButton();
  void PressResumeButton() { AnswerQuestion(AccountAnswer::GoOn); }
  void PressKeepDeviceCafeButton();
  void PressKeepAccountCafeButton();
  void PressCancelButton();
  void OnBackRequested() override;

 private:
  void Refresh();
  void Wait();
  void SignIn(AccountType type);
  void OnAccountChanged(const AccountRequestResult& result);
  void OnSignOut(const AccountRequestResult& result);
  static void Close();

  // Questions that a request asks while it runs.
  static Answer<AccountAnswer> Ask(AccountPopupType question);
  static Answer<AccountAnswer> AskWhichCafe(const CafeSummary& onDevice, const CafeSummary& inAccount);
  void KeepIfSure(AccountAnswer cafe, const std::string& placeOfOther, const std::string& other);
  void AnswerQuestion(AccountAnswer answer);
  std::optional<Answer<AccountAnswer>> _question;
};
