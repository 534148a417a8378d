/*
 * Runs the account popup for signing in, signing out and withdrawing, and for the questions such a
 * request raises midway. Open sets the type, refreshes the content and pushes the window; the
 * buttons start requests, whose results end in OnAccountChanged or OnSignOut. A request that needs
 * a decision goes through Ask, which reopens the window and keeps the pending answer in _question.
 * AnswerQuestion takes it out and gives it, whether a button was pressed or the window was closed.
 * AreOnTwoDevices marks the choice in KeepCafeOfDevice, which cannot be cancelled.
 */
#include "game/ui/windows/system/manage_account_window_context.h"

#include "services/accounts.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/iap_controller.h"
#include "game/app/services/mobile_notification.h"
#include "game/data/deeds.h"
#include "game/logic/game_logic.h"
#include "game/logic/reward_logic.h"
#include "game/server/user_manager.h"
#include "game/ui/connection_cover.h"
#include "game/ui/context_control.h"
#include "game/ui/time_texts.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/Backend.h"
#include "texts/Item.h"
#include "texts/UI.h"

FIELDS(ManageAccountWindowContext, PopupType, IsLeavable, ShowGoogleSignInButton, ShowAppleSignInButton,
       ShowGuestSignInButton, HasCafeInAccount, CafeOnDevice, CafeInAccount, PlaceOfOtherCafe, AreOnTwoDevices,
       PlayerNumber, WithdrawConfirmationText, PressGoogleSignInConfirmButton, PressAppleSignInConfirmButton,
       PressGuestSignInConfirmButton, PressSignOutConfirmButton, PressWithdrawConfirmButton, PressResumeButton,
       PressKeepDeviceCafeButton, PressKeepAccountCafeButton, PressCancelButton)

namespace {
// The date has to stay alone on the last line, because KeepIfSure cuts the text at the last line
// break to drop it.
std::string TextOf(const CafeSummary& cafe) {
  namespace UI = ScriptLocalization::UI;
  namespace Item = ScriptLocalization::Item;
  return fmt::format("{}: {}   {}: {}\n{}: {}   {}: {}\n{}: {}", ScriptLocalization::UI_PhotoApp_Profile::Cafes(),
                     cafe.Cafes, UI::Fame(), cafe.Fame, Item::Gem(), cafe.Gems, Item::Cash(), cafe.Cash,
                     ScriptLocalization::Backend::Save_Date(), DateAndTimeOf(cafe.LastPlayed()));
}
}  // namespace

void ManageAccountWindowContext::Open(AccountPopupType type) {
  auto context = ContextOf<ManageAccountWindowContext>();
  context->InitializeOnce();  // the player may have to sign in before the other windows are ready
  context->PopupType.Set(type);
  // Refresh depends on PopupType, so the type must be set first.
  context->Refresh();
  UINavigation::Push(WindowName::ManageAccount);
}

void ManageAccountWindowContext::Initialize() { PopupType.Set(AccountPopupType::None); }

void ManageAccountWindowContext::Refresh() {
  // Emptied at each opening, so the number has to be typed anew before every withdrawal.
  WithdrawConfirmationText.Set("");
  bool isAtStart = !UserManager::Instance()->IsLoggedIn || AreOnTwoDevices.Get();  // then there is no game to return to
  IsLeavable.Set(!isAtStart);
  if (PopupType.Get() == AccountPopupType::Withdraw) PlayerNumber.Set(BackendManager::UID());
  if (PopupType.Get() != AccountPopupType::SignIn) return;
  ShowGoogleSignInButton.Set(Accounts::IsSupported(AccountType::Google));
  ShowAppleSignInButton.Set(Accounts::IsSupported(AccountType::Apple));
  ShowGuestSignInButton.Set(isAtStart);  // a new guest starts without a save
  HasCafeInAccount.Set(isAtStart && UserManager::Instance()->HasCafeInAccount());
}

void ManageAccountWindowContext::PressGuestSignInConfirmButton() {
  UINavigation::Pop();
  UserManager::Instance()->GuestSignIn();
}

void ManageAccountWindowContext::SignIn(AccountType type) {
  auto user = UserManager::Instance();
  // A guest who is playing links the account to the current game; anyone else simply signs in, and
  // the popup is no longer needed.
  if (user->IsLoggedIn && user->IsGuest()) {
    Wait();
    GameLogic::Reward().NoteSignInBegun();
    // These two are handed over as callbacks, so the questions appear only if the request gets to
    // a point where it needs them.
    auto withoutBackup = [] { return Ask(AccountPopupType::SignInResume); };
    Listen(AccountRequests::ChangeAccount(type, withoutBackup, AskWhichCafe),
           &ManageAccountWindowContext::OnAccountChanged);
  } else {
    UINavigation::Pop();
    user->SignIn(type);
  }
}

void ManageAccountWindowContext::OnAccountChanged(const AccountRequestResult& result) {
  // Handled before the branches below, because those may leave for the splash scene.
  if (result.IsFirstLink) {
    IAPController::Instance()->InitializePurchasing();  // earlier purchases of this account
    GameLogic::Reward().GrantFirstSignInReward();
    Tell(Deed::SignIn);
  }
  // A plain success closes without a message. Failures, cancellations and restarts are treated
  // just like those of a sign-out.
  if (result.IsSuccess && !result.NeedsRestart)
    Close();
  else
    OnSignOut(result);
}

void ManageAccountWindowContext::PressSignOutConfirmButton() {
  auto withoutBackup = [] { return Ask(AccountPopupType::SignOutResume); };
  Listen(AccountRequests::SignOut(withoutBackup), &ManageAccountWindowContext::OnSignOut);
}

void ManageAccountWindowContext::PressWithdrawConfirmButton() {
  // The typed text must equal the player's number exactly; otherwise no request starts and the
  // popup stays open for another try.
  if (WithdrawConfirmationText.Get() != BackendManager::UID()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Setting_Account_DeleteAccount::Warning);
    return;
  }
  Listen(AccountRequests::Withdraw(), &ManageAccountWindowContext::OnSignOut);
}

void ManageAccountWindowContext::OnSignOut(const AccountRequestResult& result) {
  if (result.NeedsRestart) {
    // Notifications scheduled so far belong to the game that is being left.
    MobileNotification::CancelAllLocalNotifications();
    SceneControl::GoToSplash();
    return;
  }
  if (!result.IsCancelled) ContextControl::ToastSystemMessage(result.Message);
  // If a question is pending, the window now belongs to it, and closing it would cancel that
  // question.
  if (!_question) Close();
}

// A question may already have closed it.
void ManageAccountWindowContext::Close() {
  if (UINavigation::ContainsWindow(WindowName::ManageAccount)) UINavigation::PopWhile(WindowName::ManageAccount);
}

void ManageAccountWindowContext::PressCancelButton() {
  // With a question pending, the waiting request must be told of the cancellation; just popping is
  // enough for an ordinary popup.
  if (_question)
    AnswerQuestion(AccountAnswer::Cancel);
  else
    UINavigation::Pop();
}

void ManageAccountWindowContext::OnBackRequested() {
  // Back does nothing at the start, in the choice between two devices, or while a request is
  // running.
  if (IsLeavable.Get()) PressCancelButton();
}

void ManageAccountWindowContext::Wait() {
  PopupType.Set(AccountPopupType::None);
  IsLeavable.Set(false);
}

// ---- questions

Answer<AccountAnswer> ManageAccountWindowContext::Ask(AccountPopupType question) {
  auto context = ContextOf<ManageAccountWindowContext>();
  // There is room for one pending question, so whoever still waits for an earlier one gets Cancel
  // before it is replaced.
  context->AnswerQuestion(AccountAnswer::Cancel);
  Answer<AccountAnswer> answer;
  ConnectionCover::Hide();
  Close();
  Open(question);
  // Stored only after the old window is closed and the new one pushed, so that closing the old one
  // cannot cancel this question.
  context->_question = answer;
  // If a story or a toast closes the question, it counts as cancelled.
  context->Listen(UIWindow::Get(WindowName::ManageAccount)->NextDequeue(), [context = context.get(), answer] {
    // The comparison keeps a late closing from cancelling a newer question. It also fails once the
    // question was answered, as _question is empty then.
    if (context->_question == answer) context->AnswerQuestion(AccountAnswer::Cancel);
  });
  return answer;
}

Answer<AccountAnswer> ManageAccountWindowContext::AskWhichCafe(const CafeSummary& onDevice,
                                                               const CafeSummary& inAccount) {
  auto context = ContextOf<ManageAccountWindowContext>();
  context->CafeOnDevice.Set(TextOf(onDevice));
  context->CafeInAccount.Set(TextOf(inAccount));
  namespace Places = ScriptLocalization::UI_Setting_Account_TwoCafes;
  context->PlaceOfOtherCafe.Set(context->AreOnTwoDevices.Get() ? Places::Elsewhere() : Places::Account());
  return Ask(AccountPopupType::TwoCafes);
}

Task<bool> ManageAccountWindowContext::KeepCafeOfDevice(CafeSummary onDevice, CafeSummary onServer) {
  auto context = ContextOf<ManageAccountWindowContext>();
  // Must be set before asking: AskWhichCafe picks the name of the other place by it, and Refresh
  // makes the popup impossible to leave. A question cancelled in spite of that is asked again by
  // the loop.
  context->AreOnTwoDevices.Set(true);
  auto answer = AccountAnswer::Cancel;
  while (answer == AccountAnswer::Cancel) answer = co_await AskWhichCafe(onDevice, onServer);
  context->AreOnTwoDevices.Set(false);
  // The answer left the cover up and the popup waiting, and there is no account request here whose
  // end would close them.
  ConnectionCover::Hide();
  Close();
  co_return answer == AccountAnswer::KeepDeviceCafe;
}

void ManageAccountWindowContext::PressKeepDeviceCafeButton() {
  // The cafe named in the confirmation is the one to be lost: keeping the device's cafe shows the
  // account's, and the other way round.
  KeepIfSure(AccountAnswer::KeepDeviceCafe, PlaceOfOtherCafe.Get(), CafeInAccount.Get());
}
void ManageAccountWindowContext::PressKeepAccountCafeButton() {
  KeepIfSure(AccountAnswer::KeepAccountCafe, ScriptLocalization::UI_Setting_Account_TwoCafes::Device(),
             CafeOnDevice.Get());
}

// The other cafe would be lost for good, so the highlighted button cancels.
void ManageAccountWindowContext::KeepIfSure(AccountAnswer cafe, const std::string& placeOfOther,
                                            const std::string& other) {
  auto goods = other.substr(0, other.rfind('\n'));  // without the date when it was saved
  // The roles are swapped: the confirm button carries the word for cancelling, so true means that
  // the other cafe stays and nothing happens. Otherwise is true as well, so a popup that is
  // dismissed without a press discards nothing. Only the second button passes the choice on.
  Listen(ContextControl::OpenConfirmPopup(
             {.Title = placeOfOther,
              .Text = fmt::format("{}\n\n{}", goods, ScriptLocalization::Backend::Account_DeleteMsg()),
              .Confirm = ScriptLocalization::UI::Cancel(),
              .Cancel = ScriptLocalization::UI_Setting_Account_TwoCafes::Close(),
              .Otherwise = true}),
         [this, cafe](bool isKept) {
           if (!isKept) AnswerQuestion(cafe);
         });
}

// Unless it is cancelled, the request continues behind the cover, and closes the popup when it ends.
void ManageAccountWindowContext::AnswerQuestion(AccountAnswer answer) {
  if (!_question) return;
  // Taken out before the window closes, since closing triggers the listener from Ask, which would
  // otherwise answer the same question a second time.
  auto question = std::exchange(_question, {});
  if (answer == AccountAnswer::Cancel) {
    Close();
  } else {
    Wait();
    ConnectionCover::Show();
  }
  // Given last, when _question is empty and the window is settled, so the receiver can ask its
  // next question right away.
  question->Give(answer);
}
