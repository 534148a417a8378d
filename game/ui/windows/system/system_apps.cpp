/*
 * Adds the settings and a developers' reset to the phone, and shows the way to the account
 * settings for two onboarding missions. The reset asks first, stops saving, deletes the server's
 * save and then the local data, and restarts at the splash screen. The missions open the phone, go
 * on to the account window and point at one element there.
 */
#include "game/app/release_settings.h"
#include "game/app/scenes/scene_control.h"
#include "game/progression/quests/quest_guide.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/ui/context_control.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/main_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/system/setting_window_context.h"
#include "texts/Backend.h"

namespace {

// For developers: starts over as a new player, here and on the server. If the server does not answer, nothing is
// deleted, or the old save would come back.
Task<> ResetGame() {
  if (!co_await ContextControl::OpenConfirmPopup({.Title = "Reset", .Text = "Really reset?", .HasCancel = true}))
    co_return;
  // Saving stops before the deletion, so that no save is written while the server works. A failure
  // turns it on again; after a success it stays off on the way to the splash screen.
  SaveLoadFacade::DisableSave();
  if (!co_await SaveLoadFacade::DeleteRemoteSaveData()) {
    SaveLoadFacade::EnableSave();
    Log::Error("[MainWindow] The server's save data could not be deleted: nothing was reset");
    ContextControl::ToastSystemMessage(ScriptLocalization::Backend::Internet_Connection());
    co_return;
  }
  // Local data goes only after the server has confirmed its part.
  Saved::PhotoFeed().DeleteAllFeed();
  Preferences::DeleteAll();
  Log::Info("Local and remote save data reset");
  SceneControl::GoToSplash();
}

void ResetUnlessUnderWay() {
  // Kept between calls, so that opening the app again while a reset waits or runs does not start a
  // second one.
  static const Static<Routine> s_reset;
  if (!*s_reset) *s_reset = ContextOf<MainWindowContext>()->StartRoutine(ResetGame());
}

void OpenAccountAt(const std::string& element) {
  // The order matters: the settings must be open before their account button is pressed, and the
  // path points into the window which that opens. "SignIn" becomes
  // "AccountSettings/Contents/SignIn".
  PhoneApp::OpenWithPhone(AppType::Setting);
  ContextOf<SettingWindowContext>()->PressAccountSettingsButton();
  QuestGuide::PointSoonAt("AccountSettings/Contents/" + element);
}

}  // namespace

ANNOUNCE(PhoneApp{.Type = AppType::Setting, .Window = WindowName::Setting});
// This one runs a function instead of opening a window, and is offered only on the DEV server.
ANNOUNCE(PhoneApp{.Type = AppType::Reset, .OnOpen = ResetUnlessUnderWay, .IsOffered = [] {
                    return ReleaseSettings::TargetServer() == TargetServer::DEV;
                  }});
ANNOUNCE(MissionWay{.Type = OnboardingMission::DoLogin, .Lead = [] { OpenAccountAt("SignIn"); }});
ANNOUNCE(MissionWay{
    .Type = OnboardingMission::ChangeSignBoard, .Content = ContentType::Logo, .Lead = [] { OpenAccountAt("Logo"); }});
