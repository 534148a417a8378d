#include "game/ui/windows/system/manage_account_window_context.h"

#include "services/accounts.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/mobile_notification.h"
#include "game/data/deeds.h"
#include "game/logic/game_logic.h"
#include "game/logic/reward_logic.h"
#include "game/server/user_manager.h"
#include "game/ui/connection_cover.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"

FIELDS(ManageAccountWindowContext, PopupType, ShowGoogleSignInButton, ShowAppleSignInButton, ShowGuestSignInButton,
       PlayerNumber, WithdrawConfirmationText, PressGoogleSignInConfirmButton, PressAppleSignInConfirmButton,
       PressGuestSignInConfirmButton, PressSignOutConfirmButton, PressWithdrawConfirmButton, PressResumeButton,
       PressCancelResumeButton, PressCancelButton)

void ManageAccountWindowContext::Open(AccountPopupType type) {
  auto context = ContextOf<ManageAccountWindowContext>();
  context->InitializeOnce();  // the player may have to sign in before the other windows are ready
  context->PopupType.Set(type);
  context->Refresh();
  UINavigation::Push(WindowName::ManageAccount);
}

Answer<bool> ManageAccountWindowContext::AskToResume(AccountPopupType question) {
  auto context = ContextOf<ManageAccountWindowContext>();
  context->AnswerResume(false);
  context->_resume.emplace();
  auto answer = *context->_resume;
  ConnectionCover::Hide();
  UINavigation::PopWhile(WindowName::ManageAccount);
  Open(question);
  // Saving is off until the answer, so a question that a story or a toast takes away counts as cancelled.
  context->Listen(UIWindow::Get(WindowName::ManageAccount)->NextDequeue(),
                  &ManageAccountWindowContext::PressCancelResumeButton);
  return answer;
}

void ManageAccountWindowContext::Initialize() { PopupType.Set(AccountPopupType::None); }

void ManageAccountWindowContext::Refresh() {
  WithdrawConfirmationText.Set("");
  if (PopupType.Get() == AccountPopupType::Withdraw) PlayerNumber.Set(BackendManager::UID());
  if (PopupType.Get() != AccountPopupType::SignIn) return;
  ShowGoogleSignInButton.Set(Accounts::IsSupported(AccountType::Google));
  ShowAppleSignInButton.Set(Accounts::IsSupported(AccountType::Apple));
  ShowGuestSignInButton.Set(!UserManager::Instance()->IsLoggedIn);  // a new guest begins without any save
}

void ManageAccountWindowContext::PressGuestSignInConfirmButton() {
  UINavigation::Pop();
  UserManager::Instance()->GuestSignIn();
}

void ManageAccountWindowContext::SignIn(AccountType type) {
  auto user = UserManager::Instance();
  if (user->IsLoggedIn && user->IsGuest()) {
    PopupType.Set(AccountPopupType::None);
    GameLogic::Reward().NoteSignInBegun();
    auto ask = [] { return AskToResume(AccountPopupType::SignInResume); };
    Listen(AccountRequests::ChangeAccount(type, ask), &ManageAccountWindowContext::OnAccountChanged);
  } else {
    UINavigation::Pop();
    user->SignIn(type);
  }
}

void ManageAccountWindowContext::OnAccountChanged(const AccountRequestResult& result) {
  if (result.IsFirstLink) {
    GameLogic::Reward().GrantFirstSignInReward();
    Tell(Deed::SignIn);
  }
  if (result.IsSuccess && !result.NeedsRestart)
    UINavigation::Pop();
  else
    OnSignOut(result);
}

void ManageAccountWindowContext::PressSignOutConfirmButton() {
  auto ask = [] { return AskToResume(AccountPopupType::SignOutResume); };
  Listen(AccountRequests::SignOut(ask), &ManageAccountWindowContext::OnSignOut);
}

void ManageAccountWindowContext::PressWithdrawConfirmButton() {
  if (WithdrawConfirmationText.Get() != BackendManager::UID()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Setting_Account_DeleteAccount::Warning);
    return;
  }
  Listen(AccountRequests::Withdraw(), &ManageAccountWindowContext::OnSignOut);
}

void ManageAccountWindowContext::OnSignOut(const AccountRequestResult& result) {
  if (result.NeedsRestart) {
    MobileNotification::CancelAllLocalNotifications();
    SceneControl::GoToSplash();
    return;
  }
  if (result.IsCancelled) return;
  ContextControl::ToastSystemMessage(result.Message);
  UINavigation::Pop();
}

void ManageAccountWindowContext::AnswerResume(bool isResuming) {
  if (!_resume) return;
  auto answer = std::exchange(_resume, {});
  if (UINavigation::ContainsWindow(WindowName::ManageAccount)) UINavigation::PopWhile(WindowName::ManageAccount);
  answer->Give(isResuming);
}

void ManageAccountWindowContext::PressCancelButton() { UINavigation::Pop(); }
