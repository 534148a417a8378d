#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/app/services/video_player_controller.h"
#include "game/cafe/camera_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/system/setting_window_context.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

namespace {

// The button appears after a touch. The last picture stays until something else covers the screen.
void SkipVideo(TestGame& game, WindowName cover) {
  EXPECT_TRUE(Scenes::FindFirst<VideoPlayerController>());
  PlayScript::Touch({270, 700});
  game.RunSeconds(0.5);
  game.Press("LoadWithOpeningVideo/Skip");
  while (!UIWindow::Get(cover)->IsShown()) {
    ASSERT_TRUE(Scenes::FindFirst<VideoPlayerController>() && !Camera::Main());
    game.RunSeconds(0.1);
  }
  game.RunSeconds(0.5);
  EXPECT_FALSE(Scenes::FindFirst<VideoPlayerController>());
  EXPECT_FALSE(game.IsShown("LoadWithOpeningVideo/Skip"));
}

TEST(LoadWindowTest, TheOpeningCanBeSkippedAtTheStartAndInTheSettings) {
  TestGame game;
  game.Boot();
  ASSERT_EQ(SimulatedPlayer::TopWindow(), "LoadWithOpeningVideo");
  SkipVideo(game, WindowName::Story);
  SimulatedPlayer player(game);
  player.PlayToHome(1);

  UINavigation::OpenPhone();
  UINavigation::Push(WindowName::Setting, {.HidesBefore = true});
  for (int tap = 0; tap < 2; tap++) ContextOf<SettingWindowContext>()->PressReplayOpeningVideoButton();
  game.RunSeconds(1);
  SkipVideo(game, WindowName::Phone);
  EXPECT_EQ(player.TopWindow(), "Setting");
}

TEST(LoadWindowTest, ReplayingTheOpeningInTheRoasteryLeadsBackThere) {
  LateGame game;
  game.Begin();
  SceneControl::ChangeToRoasteryScene();
  game.RunUntil([] { return UINavigation::IsCurrent(WindowName::RoastHome) && !SceneControl::IsSceneMoving(); });
  PhoneApp::OpenWithPhone(AppType::Mail);  // as its toast does
  game.RunSeconds(1);
  game.PressBack();
  game.RunSeconds(1);
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::Main));
  PhoneApp::Find(AppType::Setting)->Open();
  game.RunSeconds(1);
  game.Reach("Setting/Opening");
  SkipVideo(game, WindowName::Phone);
  EXPECT_FALSE(CameraManager::Instance()->GetCamera(CameraType::Main)->Object().IsActiveSelf());
}

}  // namespace
