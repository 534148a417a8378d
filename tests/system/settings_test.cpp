#include <gtest/gtest.h>

#include "services/faults.h"

#include "game/app/services/attribution_manager.h"
#include "game/app/services/mobile_notification.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/managers/figure_stage.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/server/user_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/system/account_settings_window_context.h"
#include "game/ui/windows/system/notice_window_context.h"
#include "game/ui/windows/system/setting_window_context.h"
#include "game/ui/windows/system/system_message_window_context.h"
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/loudest_within.h"
#include "tests/on_screen.h"
#include "tests/pages_on_the_web.h"
#include "texts/Backend.h"
#include "texts/UI.h"

namespace {

struct SettingsTest : testing::Test {
  LateGame Game;

  void OpenSettings() {
    PhoneApp::OpenWithPhone(AppType::Setting);
    Game.RunSeconds(1);
  }
  std::string PageOpenedBy(const std::string& path) {
    std::string opened;
    Listener browser;
    Log::SetLevel(LogLevel::Info);
    browser.Listen(Log::OnWritten, [&](LogLevel, const std::string& text) {
      if (text.starts_with("[Device] Opens")) opened = text.substr(text.rfind('/') + 1);
    });
    Game.Reach(path);
    return opened;
  }
};

TEST_F(SettingsTest, EachRowWorksAndTheQualityIsKeptAfterARestart) {
  Game.Begin({.Fame = 50});
  OpenSettings();
  Game.Shot("settings");
  EXPECT_TRUE(Game.IsShown("Setting/Account/Present"));
  EXPECT_EQ(Screen::FrameRate(), 60);
  Game.Reach("Setting/Quality");
  Game.Shot("quality");
  Game.Reach("QualitySettings/Choice");
  Game.PressBack();
  Game.RunSeconds(1);
  Game.Expect("Setting/Quality", "Light");

  Game.Reach("Setting/Account");
  Game.Shot("account");
  Game.Reach("AccountSettings/Id/Copy");
  EXPECT_EQ(Device::Clipboard(), BackendManager::UUID());
  Game.Reach("AccountSettings/Backup");
  Game.RunUntil([&] { return Game.IsShown("AccountSettings/Backup"); });
  Game.Shot("account_backed_up");
  EXPECT_NE(OnScreen("AccountSettings/Backup/Wait").Get<Label>()->Text, "");
  Game.Reach("AccountSettings/Number/Copy");
  Game.Reach("AccountSettings/Withdraw");
  Game.Press("ManageAccount/Withdraw/Id");
  Input::Feed({.Key = "V", .IsControl = true});
  Game.Shot("withdraw");
  Game.Expect("ManageAccount/Number", BackendManager::UID());
  Game.Expect("ManageAccount/Id/Text", BackendManager::UID() + "|");
  for (int key = 0; key < 2; key++) Game.PressBack();  // the first one closes the keyboard
  Game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::AccountSettings)) << "the back key works like the close button";
  Game.PressBack();
  Game.RunSeconds(1);

  Game.Reach("Setting/Sound");
  Game.Reach("AudioSettings/Music");
  Game.Reach("AudioSettings/Vibration/On");
  Game.Shot("audio");
  for (auto key : {"BGM_TOGGLE", "HAPTIC_TOGGLE"}) EXPECT_EQ(Preferences::GetInt(key, 1), 0) << key;
  Game.PressBack();
  Game.RunSeconds(1);

  Game.Reach("Setting/Notices");
  Game.Shot("notice_1");
  EXPECT_TRUE(ContextOf<NoticeWindowContext>()->NoticeCells[0]->HeaderImage.Get());
  Game.Reach("Notice/Next/Button");
  Game.Shot("notice_2");
  EXPECT_FALSE(Game.IsShown("Notice/Next") || Game.IsShown("Notice/Today"));
  EXPECT_FALSE(Game.IsShown("Notice/Link")) << "there is no page yet";
  Game.Reach("Notice/Close");

  Game.Restart();
  EXPECT_EQ(Screen::FrameRate(), 30);
  EXPECT_LT(Screen::Fineness(), 1);
  UserManager::Instance()->Remember(false, "Carrier pigeon");
  EXPECT_EQ(AccountSettingsWindowContext::GetUserLoginType(), LoginType::None);
}

// Including the skills of managers, the fanfare for a new cafe, and the opening video.
TEST_F(SettingsTest, AMutedGameIsSilent) {
  ErrorsFail errors;
  Game.Begin({.Fame = 50});
  auto loudestOfAllManagers = [&] {
    for (auto& [index, manager] : DataContainer::Instance()->ManagerDict) {
      auto& figure = ObjectFactory::CreateManagerMouse(index)->Object();
      figure.Get<TimelinePlayer>()->Play(figure.Get<ManagerActs>()->UniqueAct);
    }
    return LoudestWithin(4);
  };
  OpenSettings();
  Game.Reach("Setting/Sound");
  Game.Reach("AudioSettings/Music");
  EXPECT_GT(loudestOfAllManagers(), 0);
  Game.Reach("AudioSettings/Sounds");
  LoudestWithin(1);
  EXPECT_EQ(loudestOfAllManagers(), 0);
  SoundManager::Instance()->Play(SoundChannel::Ambient, "Cafe_Open");
  EXPECT_EQ(LoudestWithin(1), 0);
  Game.PressBack();
  Game.RunSeconds(1);
  Game.Reach("Setting/Opening");
  EXPECT_EQ(LoudestWithin(8), 0);
}

TEST_F(SettingsTest, NotificationsStayOffWhileThePlayerRefusesThemAndAreAskedForAgain) {
  Game.Begin();
  OpenSettings();
  auto isOnAfterATap = [this] {
    Game.Reach("Setting/Notifications");
    Game.RunSeconds(1);
    return ContextOf<SettingWindowContext>()->LocalNotificationToggle.Get();
  };
  Faults::Fail("Device.Ask");
  for (int i = 0; i < 2; i++) EXPECT_FALSE(isOnAfterATap());
  Faults::Clear();
  EXPECT_TRUE(isOnAfterATap());
  EXPECT_TRUE(MobileNotification::HasPermission());
}

TEST_F(SettingsTest, ADoubleTapOnChangeNameDoesNotReportTheNameAsTaken) {
  Game.Begin();
  OpenSettings();
  Game.Reach("Setting/Account");
  ContextOf<AccountSettingsWindowContext>()->NickName.Set("Biscuit");
  for (int tap = 0; tap < 2; tap++) Game.Reach("AccountSettings/Name/Change");
  EXPECT_EQ(BackendManager::UserNickName(), "Biscuit");
  auto& message = ContextOf<SystemMessageWindowContext>()->Message;
  EXPECT_NE(message.Get(), ScriptLocalization::UI_Setting_Warning_Nickname::Duplicated());

  ContextOf<AccountSettingsWindowContext>()->NickName.Set("Clementine");
  Faults::Fail("GameServer.ChangeNickname", {}, true);
  Game.Reach("AccountSettings/Name/Change");
  EXPECT_EQ(message.Get(), ScriptLocalization::Backend::Common_Fail()) << "the name itself is fine";
}

TEST_F(SettingsTest, TheNameFieldIsEmptiedForANewNameAndRestoredWithoutOne) {
  Game.Begin();
  OpenSettings();
  Game.Reach("Setting/Account");
  auto& name = ContextOf<AccountSettingsWindowContext>()->NickName;
  auto guest = name.Get();
  Game.Reach("AccountSettings/Name/Field");
  EXPECT_EQ(name.Get(), "");
  Game.Reach("AccountSettings/Name/Change");
  EXPECT_EQ(name.Get(), guest) << "nothing was typed";
}

TEST_F(SettingsTest, AWebPageHasARowOnlyIfItExists) {
  const std::pair<std::string, std::string> pages[] = {{"Coupon", "coupon?lng=en&uid=***"},
                                                       {"Support", "support"},
                                                       {"Clips", "clips"},
                                                       {"Videos", "videos"},
                                                       {"Photos", "photos"},
                                                       {"Community", "community"},
                                                       {"Terms", "terms"},
                                                       {"Privacy", "privacy"}};
  Game.Begin();
  OpenSettings();
  for (auto& [row, page] : pages) EXPECT_FALSE(Game.IsShown("Setting/" + row)) << row;

  const std::filesystem::path content = fmt::format("{}settings_content_{}", testing::TempDir(), getpid());
  std::filesystem::copy(CONTENT_FOLDER, content, std::filesystem::copy_options::recursive);
  WritePages(content);
  for (auto& [path, time] : Files::List(content / "texts", ".tsv")) {
    auto text = Files::Read(path).value();
    Files::Write(path, text.replace(text.find("German:de"), std::strlen("German:de"), "Japanese:ja"));
  }
  Game.Content = content;
  Game.Restart();
  OpenSettings();
  for (auto& [row, page] : pages) EXPECT_EQ(PageOpenedBy("Setting/" + row), page);
  Game.Shot("settings_end");
  EXPECT_FALSE(Game.IsShown("Setting/Finance")) << "a law of Japan demands it";
  Game.Reach("Setting/Language");
  ContextOf<LanguageSettingsWindowContext>()->LanguageCells[1]->PressSelectButton();
  Game.PressBack();
  Game.RunSeconds(1);
  EXPECT_EQ(PageOpenedBy("Setting/Finance"), "finance");
  auto sent = Files::Read(Files::Folder() + "/analytics.log").value();
  std::string token = Json::parse(Files::Read(Files::Folder() + "/server_session.json").value()).at("token");
  EXPECT_NE(sent.find("save_data"), std::string::npos);
  EXPECT_EQ(sent.find(token), std::string::npos);
  std::filesystem::remove_all(content);
}

TEST_F(SettingsTest, TheFirstNewsWaitAtHomeAndLaterStartsShowNewOnesOnce) {
  Game.Begin();
  Game.Shot("notice_button");
  OpenSettings();
  Game.Reach("Setting/Notices");
  Game.Reach("Notice/Close");
  Game.ReachHome();
  EXPECT_FALSE(Game.IsShown("Home/NoticeButton")) << "they were read in the settings";

  Preferences::Delete("READ_NOTICES_UNTIL");
  BackendManager::Instance()->FetchNotices();
  Game.RunSeconds(1);
  Game.Reach("Home/NoticeButton/Button");
  Game.Reach("Notice/Close");
  EXPECT_FALSE(Game.IsShown("Home/NoticeButton"));

  auto showsNewsAfter = [this](TimeSpan away) {
    Game.Boot(away);
    Game.RunUntil([] {
      if (UINavigation::IsCurrent(WindowName::Title)) TestGame::TouchAnywhere();
      return UINavigation::ContainsWindow(WindowName::Home);
    });
    Game.RunSeconds(1);
    return UINavigation::IsCurrent(WindowName::Notice);
  };
  auto takeThemForNew = [this] {
    Preferences::Delete("READ_NOTICES_UNTIL");
    Game.RunSeconds(0.5);
  };
  EXPECT_FALSE(showsNewsAfter({})) << "closing them on the first page is enough";
  takeThemForNew();
  ASSERT_TRUE(showsNewsAfter({}));
  Game.Shot("notice_at_start");
  Game.Reach("Notice/Today/Check");
  Game.Shot("notice_ticked");
  Game.Reach("Notice/Close");
  takeThemForNew();
  EXPECT_FALSE(showsNewsAfter(std::chrono::hours(1)));
  EXPECT_TRUE(showsNewsAfter(std::chrono::days(1)));
  Game.Reach("Notice/Close");
  EXPECT_FALSE(showsNewsAfter(std::chrono::days(1)));
}

TEST_F(SettingsTest, AnAppleAccountSignsInAgainUntilItIsRevokedAndThenThePlayerIsAsked) {
  Game.Begin();
  auto player = BackendManager::UID();
  Faults::Fail("Device.Platform", "iPhone");
  OpenSettings();
  for (auto path : {"Setting/Account", "AccountSettings/Guest/SignIn", "ManageAccount/SignIn/Apple", "Card/Mocha"})
    Game.Reach(path);
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::AccountSettings); });
  EXPECT_TRUE(Game.IsShown("AccountSettings/Member"));
  Faults::Clear();
  Game.Restart();
  EXPECT_EQ(std::pair(BackendManager::UID(), UserManager::Instance()->Federation()),
            std::pair(player, std::string("Apple")));

  Program::Reset();
  Faults::Fail("Accounts.CheckCredential", "Revoked");
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::ManageAccount); });
  EXPECT_FALSE(UserManager::Instance()->IsLoggedIn);
}

// Checks what the player reads and where each button leads.
TEST_F(SettingsTest, SigningInAndOutAsksBeforeAnythingIsLostAndLeavesTheAccountPageOpen) {
  Game.Begin();
  OpenSettings();
  Game.Reach("Setting/Account");
  auto isBack = [] { return UINavigation::IsCurrent(WindowName::AccountSettings); };

  Faults::Fail("GameServer.Write");
  for (auto path : {"AccountSettings/Guest/SignIn", "ManageAccount/SignIn/Google"}) Game.Reach(path);
  Game.RunUntil([&] { return Game.IsShown("ManageAccount/SignInResume/Go"); });
  Game.Shot("sign_in_without_backup");
  Game.Reach("ManageAccount/SignInResume/Go");
  Game.Reach("Card/Mocha");
  Game.RunUntil(isBack);
  EXPECT_TRUE(Game.IsShown("AccountSettings/Member"));

  for (auto answer : {"Stay", "Go"}) {
    Faults::Fail("GameServer.SignOut");
    for (auto path : {"AccountSettings/SignOut", "ManageAccount/SignOut/Confirm"}) Game.Reach(path);
    Game.RunUntil([&] { return Game.IsShown("ManageAccount/SignOutResume/Go"); });
    Game.Shot("sign_out_without_backup");
    Game.Reach("ManageAccount/SignOutResume/" + std::string(answer));
    Game.RunUntil(isBack);
    Game.RunSeconds(1);
    EXPECT_TRUE(isBack()) << answer;
  }
  Faults::Clear();

  Game.Player = "tablet";
  Game.Begin();
  OpenSettings();
  for (auto path : {"Setting/Account", "AccountSettings/Guest/SignIn", "ManageAccount/SignIn/Google", "Card/Mocha"})
    Game.Reach(path);
  Game.RunUntil([&] { return Game.IsShown("ManageAccount/TwoCafes/Device"); });
  Game.Shot("two_cafes");
  Game.Reach("ManageAccount/TwoCafes/Account/Keep");
  Game.Shot("two_cafes_warning");
  Game.Reach("Confirm/Buttons/Confirm");
  EXPECT_TRUE(Game.IsShown("ManageAccount/TwoCafes/Device")) << "the highlighted button keeps both cafes";
  Game.Reach("ManageAccount/Close");
  Game.RunUntil(isBack);
  EXPECT_TRUE(Game.IsShown("AccountSettings/Guest"));

  Game.Player = "player";
  Game.Boot();
  Program::Reset();
  Faults::Fail("GameServer.SignInAgain", {{"Status", "401"}, {"ErrorCode", "x"}, {"Fault", "BadToken"}});
  Faults::Fail("Accounts.SignIn");
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::ManageAccount); });
  Game.RunSeconds(2);
  Game.Shot("sign_in_again");
  EXPECT_TRUE(Game.IsShown("ManageAccount/SignIn/Again"));
}

TEST_F(SettingsTest, APhoneThatAsksForTrackingExplainsItFirstAndOnlyOnce) {
  Game.Boot();
  Program::Reset();
  Faults::Fail("Device.Platform", "iPhone");
  Game.RunUntil([] { return PlayScript::CanPress("Att/Continue"); });
  Game.Shot("att");
  Game.Press("Att/Continue");
  Game.Press("Card/Deny");
  Game.ReachHome();
  EXPECT_EQ(AttributionManager::GetAppTrackingAuthorizationStatus(), ATTAuthorizationStatus::Denied);
  Program::Reset();
  Faults::Fail("Device.Platform", "iPhone");
  Game.ReachHome();
}

}  // namespace
