#include "engine/assets/asset_store.h"
#include <gtest/gtest.h>

#include "services/faults.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/start/initializer.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "tests/test_game.h"

namespace {

// A player who only taps, and reads what the game says when it cannot go on.
struct StartTest : testing::Test {
  TestGame Game;
  ~StartTest() override { Faults::Clear(); }

  static std::string TopWindow() {
    auto top = UINavigation::Current();
    return top ? EnumName(top->WindowName) : "no window";
  }
  // "cafe", "popup", "card" (before there are windows) or "closed"; anything else is a start without end.
  std::string End() {
    constexpr double patience = 120, step = 0.5;
    for (double waited = 0; waited < patience; waited += step) {
      if (Program::IsQuitting()) return "closed";
      if (Game.IsShown("Card")) return "card";
      if (TopWindow() == "Confirm") return "popup";
      if (auto start = Scenes::FindFirst<Initializer>(); start && start->IsInitialized) return "cafe";
      PlayScript::Touch({270, 500});
      Game.RunSeconds(step);
    }
    return "for ever at " + TopWindow();
  }
  // Starts anew, disturbed from the first frame on.
  std::string EndOfStart(const Action& disturb) {
    Game.Boot(std::chrono::minutes(1));
    Program::Reset();
    disturb();
    return End();
  }
  // The popup's button closes the game or starts it again, and then it works.
  void GoOn() {
    Faults::Clear();
    Game.RunSeconds(1);
    Game.Press("Confirm/Buttons/Confirm");
    Game.RunSeconds(1);
    auto end = End();
    EXPECT_TRUE(end == "closed" || end == "cafe") << end;
  }
};

TEST_F(StartTest, AnyAnswerMayFailOrStayAway) {
  const std::vector<std::pair<std::string, std::string>> ends = {
      {"GameServer.Connect", "popup"},       {"GameServer.Time", "popup"},     {"GameServer.LatestVersion", "popup"},
      {"GameServer.SignInAsGuest", "popup"}, {"GameServer.UserInfo", "popup"}, {"GameServer.Charts", "popup"},
      {"GameServer.Chart", "popup"},         {"GameServer.Notices", "cafe"},   {"GameServer.Posts", "cafe"},
      {"GameServer.Read", "popup"},          {"GameServer.Write", "cafe"},     {"Cloud.Start", "popup"},
      {"Cloud.FetchSettings", "cafe"},       {"Store.Open", "popup"},          {"Ads.Load", "cafe"},
      {"Assets.DownloadSize", "card"},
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
      if (TopWindow() == "Confirm") GoOn();
    }
}

TEST_F(StartTest, AMissingDownloadIsOfferedAgain) {
  Game.Boot();
  ASSERT_EQ(End(), "cafe");
  auto end = EndOfStart([] {
    Assets::SetMissing({"PERSISTENT"}, 5'000'000);
    Faults::Fail("Assets.Download");
  });
  for (bool isFailing : {true, false}) {
    ASSERT_EQ(end, "popup");  // asks for the download
    Game.RunSeconds(1);
    Game.Press("Confirm/Buttons/Confirm");
    Game.RunSeconds(2);
    end = End();
    if (!isFailing) break;
    ASSERT_EQ(end, "popup") << "it has failed";
    Faults::Clear();
    Game.RunSeconds(1);
    Game.Press("Confirm/Buttons/Confirm");
    Game.RunSeconds(1);
    end = End();
  }
  EXPECT_EQ(end, "cafe");
}

TEST_F(StartTest, ABrokenFileIsToldToThePlayer) {
  const std::vector<std::pair<std::string, std::string>> ends = {
      {"scenes/OpeningVideo.xml", "popup"},  // first, for it plays only once
      {"timelines/opening.xml", "cafe"},    {"tables/Shop.json", "popup"},
      {"scenes/Cafe0.xml", "popup"},        {"scenes/UI.xml", "card"},
  };
  auto content = std::filesystem::path(testing::TempDir()) / "broken_content";
  for (auto& [file, end] : ends) {
    SCOPED_TRACE(file);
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
  auto cash = [] { return SaveDataContainer::Instance()->ResourceDataModel()->Cash; };
  for (int i = 0; i < 10; i++) {
    SCOPED_TRACE(i);
    SaveDataContainer::Instance()->ResourceDataModel()->AddCash(1, {}, "");
    int before = cash();
    auto change = SceneControl::ReloadCurrentCafeScene();
    Game.RunSeconds(i * 0.15);
    SceneControl::GoToSplash();
    ASSERT_EQ(End(), "cafe");
    EXPECT_EQ(cash(), before);
    EXPECT_FALSE(SceneControl::IsSceneMoving());
  }
  auto change = SceneControl::ReloadCurrentCafeScene();
  Game.RunSeconds(5);
  EXPECT_TRUE(change.IsDone() && change.Get());
}

TEST_F(StartTest, WhatASceneChangeAsksOrTellsIsNotCovered) {
  Game.Boot();
  ASSERT_EQ(End(), "cafe");
  const SceneLoadOptions options{.OverridingDecoratorKeys = {{"Fade"}}};  // lies over every window
  Assets::SetMissing({"Cafe0"}, 5'000'000);
  auto change = SceneLoader::Reload("Cafe0", options);
  Game.RunSeconds(2);
  Game.Press("Confirm/Buttons/Confirm");
  Game.RunSeconds(5);
  EXPECT_TRUE(change.IsDone() && change.Get());

  SceneLoader::Transition("Cafe0", "Nowhere", options);
  Game.RunSeconds(3);
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_TRUE(Program::IsQuitting());
}

}  // namespace
