#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/app/services/ad_manager.h"
#include "game/ui/context_control.h"
#include "tests/new_cafe_test.h"

namespace {

struct BackKeyTest : NewCafeTest {
  std::string TopAfterBack() {
    Game.PressBack();
    Game.RunSeconds(1);
    return SimulatedPlayer::TopWindow();
  }
};

TEST_F(BackKeyTest, LeadsHomeStepByStepAndAsksBeforeItQuits) {
  Game.Press("Home/PhoneButton");
  Game.RunSeconds(1);
  UINavigation::Push(WindowName::Setting, {.HidesBefore = true});
  for (auto window : {"Main", "Home", "Confirm", "Home", "Confirm"}) EXPECT_EQ(TopAfterBack(), window);
  EXPECT_FALSE(Program::IsQuitting()) << "the cancel button of that question quits; the back key must not";
  Game.Press("Confirm/Buttons/Cancel");
  EXPECT_TRUE(Program::IsQuitting());
}

TEST_F(BackKeyTest, ClosesTheKeyboardBeforeTheWindow) {
  Game.Press("Home/PhoneButton");
  Game.RunSeconds(1);
  Game.Press("Main/User/Edit");
  EXPECT_TRUE(Canvas::Selected());
  EXPECT_EQ(TopAfterBack(), "Main");
  EXPECT_FALSE(Canvas::Selected());
  EXPECT_EQ(TopAfterBack(), "Home");
}

TEST_F(BackKeyTest, DoesNotCloseAPopupThatHasOnlyOneButton) {
  auto answer = ContextControl::OpenConfirmPopup({.Title = "News", .Text = "Read me"});
  EXPECT_EQ(TopAfterBack(), "Confirm");
  EXPECT_FALSE(answer.IsDone());
}

TEST_F(BackKeyTest, IsIgnoredDuringAnAdOrAChangeOfScene) {
  UINavigation::OpenPhone();
  Game.RunSeconds(1);
  auto ad = AdManager::Instance()->ShowRewardAd(AdEntryPoint::Mail);
  EXPECT_EQ(TopAfterBack(), "Main");
  Game.RunSeconds(3);
  EXPECT_TRUE(ad.Get());
  EXPECT_EQ(TopAfterBack(), "Home");

  SceneControl::ReloadCurrentCafeScene();
  Game.PressBack();
  EXPECT_NE(SimulatedPlayer::TopWindow(), "Confirm");
}

TEST_F(BackKeyTest, WorksAfterASoftRestartThatLogsNoError) {
  struct Restarter : Component {
    void Frame() override { SceneControl::GoToSplash(); }  // with most of the frame still to come
  };
  Listener hears;
  hears.Listen(Log::OnWritten,
               [](LogLevel level, const std::string& text) { EXPECT_NE(level, LogLevel::Error) << text; });
  SceneObject::Create("Restarter").Add<Restarter>();
  Game.RunSeconds(2, 2);  // long enough for all pending delays to end
  SimulatedPlayer(Game).PlayToHome();
  EXPECT_EQ(TopAfterBack(), "Confirm");
}

}  // namespace
