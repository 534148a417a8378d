/*
 * Starts the game under many disturbances and checks where the player ends up. End taps along
 * until the start reaches one of four endings or patience runs out, EndOfStart puts a soft restart
 * and a disturbance before that, and GoOn follows a popup's button to the next ending.
 * DownloadTest works on a copy of the content in which some parts belong to bundles, and goes
 * through the popups that offer, repeat or cancel a download. Whatever should succeed after a
 * fault needs Faults::Clear first.
 */
#include <gtest/gtest.h>

#include "services/faults.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/services/mobile_notification.h"
#include "game/app/start/initializer.h"
#include "game/app/start/start_failure.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/load_window_context.h"
#include "tests/app/bundles.h"
#include "tests/simulated_player.h"
#include "tests/test_game.h"
#include "texts/Backend.h"
#include "texts/UI.h"

namespace {

// Starts the game like a player who only taps and reads the error messages.
struct StartTest : testing::Test {
  TestGame Game;

  // Where the start ends: "cafe", "popup", "card" (before there are windows) or "closed". Otherwise, it hangs.
  std::string End() {
    // Two minutes of game time in 240 steps. A start that hangs returns "for ever at" and the top
    // window, which matches no expected ending and so names the place in the test's output.
    constexpr double patience = 120, step = 0.5;
    for (double waited = 0; waited < patience; waited += step) {
      // The order of these checks matters. A game that is quitting counts as closed whatever it
      // still shows, and a popup over an opened cafe counts as a popup.
      if (Program::IsQuitting()) return "closed";
      if (Game.IsShown("Card")) return "card";
      if (SimulatedPlayer::TopWindow() == "Confirm") return "popup";
      if (auto start = Scenes::FindFirst<Initializer>(); start && start->IsInitialized) return "cafe";
      // A notice is no ending: the back key closes it and the start goes on.
      if (SimulatedPlayer::TopWindow() == "Notice") Game.PressBack();
      TestGame::TouchAnywhere();
      Game.RunSeconds(step);
    }
    return "for ever at " + SimulatedPlayer::TopWindow();
  }
  // Restarts the game with a disturbance from the first frame on.
  std::string EndOfStart(const Action& disturb) {
    // The disturbance is set after Reset and before End runs the first frame. Set any earlier, it
    // would already be in force during Boot.
    Game.Boot(std::chrono::minutes(1));
    Program::Reset();
    disturb();
    return End();
  }
  // The popup's button must close the game, or restart it successfully.
  void GoOn() {
    // The fault must go first, or a restart from the popup would fail in the same way.
    Faults::Clear();
    Game.RunSeconds(1);
    Game.Press("Confirm/Buttons/Confirm");
    Game.RunSeconds(1);
    auto end = End();
    EXPECT_TRUE(end == "closed" || end == "cafe") << end;
  }
};

TEST_F(StartTest, AnyServiceMayFailOrNotAnswer) {
  // The expected ending of each call, the same for an error as for no answer. The game can do
  // without the calls that end in "cafe".
  const std::vector<std::pair<std::string, std::string>> ends = {
      {"GameServer.Connect", "popup"},       {"GameServer.Time", "popup"},     {"GameServer.LatestVersion", "popup"},
      {"GameServer.SignInAsGuest", "popup"}, {"GameServer.UserInfo", "popup"}, {"GameServer.Charts", "popup"},
      {"GameServer.Chart", "popup"},         {"GameServer.Notices", "cafe"},   {"GameServer.Posts", "cafe"},
      {"GameServer.Read", "popup"},          {"GameServer.Write", "cafe"},     {"Cloud.Start", "popup"},
      {"Cloud.FetchSettings", "cafe"},       {"Store.Open", "popup"},          {"Ads.Load", "cafe"},
      {"Assets.DownloadSize", "card"},       {"Assets.Load", "card"},          {"Bundles.Catalog", "cafe"},
  };
  Game.Boot();
  ASSERT_EQ(End(), "cafe");
  for (auto& [call, end] : ends)
    for (bool isLost : {false, true}) {
      SCOPED_TRACE(call + (isLost ? " is lost" : " fails"));
      auto disturb = [&] {
        if (isLost)
          Faults::Lose(call);
        else
          Faults::Fail(call);
      };
      EXPECT_EQ(EndOfStart(disturb), end);
      // This works both ways: a popup or card must leave a cause, and a start that reached the
      // cafe must leave none.
      EXPECT_EQ(StartFailure::Cause().empty(), end == "cafe") << "the command line reports the cause";
      if (SimulatedPlayer::TopWindow() == "Confirm") GoOn();
    }
}

TEST_F(StartTest, TheGameRestartsAfterTheStoreFailedToOpen) {
  ASSERT_EQ(EndOfStart([] { Faults::Fail("Store.Open"); }), "popup");
  Faults::Clear();
  Game.Shot("store_failure");
  // GoOn would also accept a closed game, but here only the cafe will do.
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_EQ(End(), "cafe");
}

TEST_F(StartTest, TheCafeOpensWithoutNotifications) {
  Game.Boot();
  // Granted beforehand, so that only the channel file can be the reason for the failure.
  Preferences::SetText("Permission/android.permission.POST_NOTIFICATIONS", "Granted");
  std::filesystem::remove(Files::Folder() + "/notification_channel.json");
  // A folder with something in it takes the place of the file, so the file can be neither written
  // nor put in place by a simple removal.
  std::filesystem::create_directories(Files::Folder() + "/notification_channel.json/taken");
  Program::Reset();
  EXPECT_EQ(End(), "cafe");
  EXPECT_FALSE(MobileNotification::IsInitialized());
}

TEST_F(StartTest, WithoutANetworkTheBootOffersARetry) {
  ASSERT_EQ(EndOfStart([] { Faults::Fail("Device.IsOnline"); }), "card");
  Faults::Clear();
  Game.Press("Card/" + ScriptLocalization::UI::Confirm());
  EXPECT_EQ(End(), "cafe");
}

TEST_F(StartTest, TimeAwayDuringATimeRequestIsNoWrongClock) {
  Game.Boot();
  ASSERT_EQ(End(), "cafe");
  // The hour passes after 0 to 5 frames, up to a sixth of a second, so it falls into different
  // stages of the request. If the time before asking were compared with the time in the answer,
  // the gap would look like a clock that is an hour wrong.
  for (int frames = 0; frames < 6; frames++) {
    auto isValid = BackendManager::Instance()->CheckIfTimeGapValid();
    for (int i = 0; i < frames; i++) Program::Step(1. / 30);
    Clock::Pass(3600);
    Game.RunSeconds(1);
    EXPECT_EQ(isValid.Get(), true) << "away after " << frames << " frames";
  }
}

TEST_F(StartTest, ABrokenFileIsReportedToThePlayer) {
  const std::vector<std::pair<std::string, std::string>> ends = {
      {"scenes/OpeningVideo.xml", "popup"},  // first, because it plays only once
      {"timelines/opening.xml", "cafe"},    {"tables/Shop.json", "popup"},
      {"scenes/Cafe0.xml", "popup"},        {"scenes/UI.xml", "card"},
  };
  auto content = std::filesystem::path(testing::TempDir()) / "broken_content";
  for (auto& [file, end] : ends) {
    SCOPED_TRACE(file);
    // A fresh copy for each round, so that one file is broken at a time.
    std::filesystem::remove_all(content);
    std::filesystem::copy(CONTENT_FOLDER, content, std::filesystem::copy_options::recursive);
    Files::Write(content / file, "broken");
    Game.Content = content;
    Game.Boot(std::chrono::minutes(1));
    EXPECT_EQ(End(), end);
  }
  std::filesystem::remove_all(content);
}

TEST_F(StartTest, TheSoftRestartWorksTenTimesInARowAndInTheMiddleOfASceneChange) {
  Game.Boot();
  ASSERT_EQ(End(), "cafe");
  auto cash = [] { return Saved::Resources()->Cash; };
  for (int i = 0; i < 10; i++) {
    SCOPED_TRACE(i);
    Saved::Resources()->AddCash(1, {}, "");
    // Taken after the extra coin was added. The restart must neither lose that coin nor add it
    // twice.
    int before = cash();
    auto change = SceneControl::ReloadCurrentCafeScene();
    // The change is interrupted after 0 to 1.35 seconds, in steps of 0.15, so the restart meets it
    // in different phases.
    Game.RunSeconds(i * 0.15);
    SceneControl::GoToSplash();
    ASSERT_EQ(End(), "cafe");
    EXPECT_EQ(cash(), before);
    EXPECT_FALSE(SceneControl::IsSceneMoving());
  }
  // After ten interrupted changes, an undisturbed one must still succeed, so no interrupted one
  // may leave the scenes marked as moving.
  auto change = SceneControl::ReloadCurrentCafeScene();
  Game.RunSeconds(5);
  EXPECT_TRUE(change.IsDone() && change.Get());
}

TEST_F(StartTest, AChangeToTheSameSceneIsRefusedAndAFailureIsNotCovered) {
  Game.Boot();
  ASSERT_EQ(End(), "cafe");
  auto same = SceneControl::ChangeToCafeScene(0);
  Game.RunSeconds(0.1);
  EXPECT_FALSE(same.Get() || SceneControl::IsSceneMoving());

  // "Fade" takes the place of the usual "CafeLoad", and the unknown key before it must not prevent
  // that.
  const SceneLoadOptions options{.OverridingDecoratorKeys = {"Unknown", "Fade"}};  // covers every window
  auto reload = SceneLoader::Reload("Cafe0", options);
  Game.RunSeconds(0.3);
  EXPECT_TRUE(Game.IsShown("fade/Veil") && !Game.IsShown("CafeLoad")) << "one main decorator replaces the other";
  Game.RunSeconds(2);
  EXPECT_TRUE(reload.Get() && !Game.IsShown("fade/Veil"));

  // There is no scene "Nowhere", so the change fails while the veil is up. The popup must still be
  // within reach of a finger.
  SceneLoader::Transition("Cafe0", "Nowhere", options);
  Game.RunSeconds(3);
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_TRUE(Program::IsQuitting());
}

// The real content, but the second cafe and one picture must be downloaded.
struct DownloadTest : StartTest {
  DownloadTest() {
    Game.Content = fmt::format("{}downloads-{}", testing::TempDir(), getpid());
    std::filesystem::copy(CONTENT_FOLDER, Game.Content, std::filesystem::copy_options::recursive);
    // "Far" holds the second cafe. "Extra" is a label that no file has until a test writes one.
    Files::Write(Game.Content + "/server/bundles.json", R"({"Bundles": ["Far", "Extra"]})");
    // Replaces the first six characters, so the scene file must begin with exactly "<scene".
    Files::Write(SecondCafe(), Files::Read(SecondCafe())->replace(0, std::strlen("<scene"), "<scene labels='Far'"));
  }
  ~DownloadTest() override { std::filesystem::remove_all(Game.Content); }

  std::string SecondCafe() const { return Game.Content + "/scenes/Cafe1.xml"; }
  // The second gives the popup time to appear. Checking the title first keeps a test from
  // confirming a different popup, and the frame number keeps the pictures of several popups apart.
  void Press(const std::string& title, const std::string& button) {
    Game.RunSeconds(1);
    Game.Shot(fmt::format("download_popup_{}", Clock::Frame()));
    Game.Expect("Confirm/Title", title);
    Game.Press("Confirm/Buttons/" + button);
  }
  // Returns while the download is still running, with a ratio strictly between 0 and 1, so that
  // the caller can break it off in the middle.
  void AskForSecondCafe() {
    SceneControl::ChangeToCafeScene(1);
    Press(ScriptLocalization::UI_CDN::Title(), "Confirm");
    Game.Shot("download_progress");
    auto ratio = ContextOf<LoadWindowContext>()->AssetDownloadRatioValue.Get();
    EXPECT_TRUE(Game.IsShown("CafeLoad/Download") && ratio > 0 && ratio < 1) << ratio;
  }
  // The cache must be empty as well: a download that was cancelled or broken off leaves no bundle
  // file behind.
  void ExpectFirstCafe() {
    EXPECT_TRUE(SceneUtil::IsSceneLoaded("Cafe0"));
    EXPECT_EQ(SceneControl::CurrentCafeIndex(), 0);
    EXPECT_TRUE(CachedBundleFiles().empty());
  }
};

TEST_F(DownloadTest, AFailedDownloadAtTheStartIsOfferedAgain) {
  // PERSISTENT makes the picture part of what the start loads, and "Extra" puts it into a bundle,
  // so the start cannot go on without a download.
  Files::Write(Game.Content + "/sprites/extra.xml",
               "<assets labels='Extra PERSISTENT'><sprite name='Extra'/></assets>");
  Game.Boot();
  ASSERT_EQ(End(), "popup");
  Faults::Fail("Bundles.Download");
  Press(ScriptLocalization::UI_CDN::Title(), "Confirm");
  Game.RunSeconds(1);
  Game.Expect("Confirm/Title", ScriptLocalization::Backend::PreDownloadAssetStoreFailed());
  Game.PressBack();
  Game.RunSeconds(1);
  EXPECT_FALSE(Program::IsQuitting()) << "the back key does not choose the button that quits";
  EXPECT_NE(StartFailure::Cause(), "");
  Faults::Clear();
  Press(ScriptLocalization::Backend::PreDownloadAssetStoreFailed(), "Confirm");
  EXPECT_EQ(End(), "cafe");
  EXPECT_EQ(StartFailure::Cause(), "");
  EXPECT_TRUE(Assets::Get<Picture>("Extra"));
  EXPECT_EQ(EndOfStart([] {}), "cafe") << "the game asks only once";
}

TEST_F(DownloadTest, AFailedOrKilledDownloadLeavesThePlayerInTheOldCafe) {
  auto failed = [] { return ScriptLocalization::Backend::PreDownloadAssetStoreFailed(); };
  Game.Boot();
  ASSERT_EQ(End(), "cafe");
  Saved::Cafes()->PurchaseCafe(1);
  SceneControl::ChangeToCafeScene(1);
  Press(ScriptLocalization::UI_CDN::Title(), "Cancel");
  Game.RunSeconds(2);
  ExpectFirstCafe();

  AskForSecondCafe();
  // Booting in the middle of the download stands for a game that was killed.
  Game.Boot(std::chrono::minutes(1));
  ASSERT_EQ(End(), "cafe");
  ExpectFirstCafe();

  AskForSecondCafe();
  Faults::Fail("Bundles.Download");
  Press(failed(), "Confirm");
  Game.RunSeconds(2);
  ExpectFirstCafe();
  Faults::Clear();
  // The added line break changes the scene, so the retry meets other content than the first
  // attempt and must still end in the second cafe.
  Files::Write(SecondCafe(), *Files::Read(SecondCafe()) + "\n");  // a new version on the server
  Press(failed(), "Confirm");
  Game.RunSeconds(4);
  EXPECT_TRUE(SceneUtil::IsSceneLoaded("Cafe1"));
  EXPECT_FALSE(Game.IsShown("CafeLoad"));
}

TEST_F(DownloadTest, AStartInAMissingCafeDownloadsItFirst) {
  Game.Boot();
  ASSERT_EQ(End(), "cafe");
  Saved::Cafes()->PurchaseCafe(1);
  // Only the save is changed, not the scene, so the next start finds a current cafe whose bundle
  // is not on the device.
  Saved::Cafes()->SetCurrentCafeIndex(1);
  SceneControl::GoToSplash();
  ASSERT_EQ(End(), "popup");
  Press(ScriptLocalization::UI_CDN::Title(), "Confirm");
  Game.RunSeconds(0.3);
  EXPECT_TRUE(Game.IsShown("Load/Download"));
  Game.RunSeconds(2);
  EXPECT_TRUE(SceneUtil::IsSceneLoaded("Cafe1"));
}

TEST_F(DownloadTest, AWrongPersistentAssetEndsTheStart) {
  // Without a bundle label there is nothing to download. The colour "Odd" makes loading itself
  // fail, which a retry would not change, so the button quits.
  Files::Write(Game.Content + "/sprites/extra.xml",
               "<assets labels='PERSISTENT'><sprite name='Odd' color='Odd'/></assets>");
  Game.Boot();
  ASSERT_EQ(End(), "popup");
  Press(ScriptLocalization::Backend::LoadAssetStoreFail(), "Confirm");
  EXPECT_TRUE(Program::IsQuitting());
}

}  // namespace
