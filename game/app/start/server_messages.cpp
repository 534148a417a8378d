/*
 * Turns faults, login failures and other news from the server side into something the player sees,
 * and decides what follows. OnAwake subscribes to four events: a fatal fault ends in quitting, a
 * login failure in quitting or in a return to the splash, and the other two only show a toast or
 * cover the screen while the user manager is busy. Faults and login failures are also noted as the
 * cause of a stopped start-up before their popup opens.
 */
#include "game/app/start/server_messages.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/start/initializer.h"
#include "game/app/start/start_failure.h"
#include "game/foundation/links.h"
#include "game/server/user_manager.h"
#include "game/ui/connection_cover.h"
#include "game/ui/context_control.h"
#include "texts/Backend.h"
#include "texts/UI.h"

namespace {
ConfirmPopup PopupFor(ServerFault fault) {
  namespace Backend = ScriptLocalization::Backend;
  switch (fault) {
    case ServerFault::OtherDevice:
      return {Backend::Device_Found(), Backend::Device_Found_Exp()};
    case ServerFault::DeviceBlocked:
      return {Backend::Blocked_Device(), Backend::Blocked_Device_Exp()};
    case ServerFault::Maintenance:
      return {Backend::Server_Closed(), Backend::CheckCondition()};
    // Every fault without a case of its own lands here, so a new ServerFault value shows this
    // general message until it gets one.
    default:
      return {Backend::Many_Request(), Backend::Restart_Exp()};
  }
}

void BlockTouches(bool isBlocked) {
  if (isBlocked)
    ConnectionCover::Show();
  else
    ConnectionCover::Hide();
}

// Then a sign-in fails, too, because nothing can remember it.
Task<bool> IsDeviceFull() {
  // A folder without room settles the question at once. Otherwise a real save is tried and polled
  // until it is done, and its failure counts as a full device.
  if (!Files::HasRoom(Files::Folder())) co_return true;
  auto written = Preferences::Save();
  co_await Until([&] { return written.IsDone(); });
  co_return written.HasFailed();
}

// Whether the player is told a cause, and not only to start again.
bool IsExplained(const LoginFailure& failure) {
  namespace Backend = ScriptLocalization::Backend;
  // The texts are compared as the player would read them, so the failure's text must come from the
  // same language.
  return failure.Text != Backend::Restart() && failure.Text != Backend::Quit_Restart();
}

}  // namespace

void ServerMessages::OnAwake() {
  auto user = UserManager::Instance();
  Listen(BackendManager::Instance()->OnFatalFault, [this](ServerFault fault) {
    // The first fault wins. If Maintenance follows OtherDevice while that popup is open, the
    // player is told only about the other device.
    if (!_tellingFault) _tellingFault = StartRoutine(TellFault(fault));
  });
  Listen(user->OnLoginFailed,
         [this](const LoginFailure& failure) { StartRoutine("Failure", TellLoginFailure(failure)); });
  Listen(user->OnTrouble, [](const std::string& text) { ContextControl::ToastSystemMessage(text); });
  Listen(user->OnBusyChanged, [](bool isBusy) { BlockTouches(isBusy); });
}

Task<> ServerMessages::TellFault(ServerFault fault) {
  auto popup = PopupFor(fault);
  popup.Confirm = ScriptLocalization::UI::Quit();
  popup.IsDeadEnd = true;
  StartFailure::Note(popup.Title);
  co_await ContextControl::OpenConfirmPopup(popup);
  Program::Quit();
}

// The failure is taken by value because this routine outlives the event that delivered it, and
// because its texts may be replaced below.
Task<> ServerMessages::TellLoginFailure(LoginFailure failure) {
  using enum LoginFailReason;
  bool isDeadEnd =
      failure.Reason == QUIT_REQUESTED || failure.Reason == SERVER_CLOSED || failure.Reason == VERSION_UPDATE_REQUIRED;
  // The start-up is stopped before the popup opens, so that it does not run on behind it. A login
  // can also fail while no Initializer exists.
  if (failure.Reason == QUIT_REQUESTED && Initializer::HasInstance()) Initializer::Instance()->ForceStopInitialize();
  // The disk is tested only if the failure merely says to start again. A failure that names its
  // cause keeps its own title and text.
  if (!IsExplained(failure) && co_await IsDeviceFull()) {
    failure.Title = ScriptLocalization::Backend::Device_Full();
    failure.Text = ScriptLocalization::Backend::Device_Full_AtStart();
  }
  StartFailure::Note(failure.Title);
  co_await ContextControl::OpenConfirmPopup({.Title = failure.Title, .Text = failure.Text});
  // This reason is also a dead end, so the game quits right after the store page has been opened.
  if (failure.Reason == VERSION_UPDATE_REQUIRED) Links::Open("store");
  if (isDeadEnd)
    Program::Quit();
  else
    SceneControl::GoToSplash();
}
