/*
 * Boots the gallery scene and compares the texts and places of its elements with fixed values. The
 * fixture listens to the log before it boots, so an error while the scene loads fails the test
 * too. It then sets the clock to a fixed moment and lets the scene run for a little over a second
 * before a test looks at it.
 */
#include <gtest/gtest.h>

#include "tests/test_game.h"

namespace {

// The gallery has each formatter and provider at work.
struct GalleryTest : testing::Test {
  TestGame Game;
  Listener Hears;

  GalleryTest() {
    Hears.Listen(Log::OnWritten, [](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) ADD_FAILURE() << text;
    });
    Game.Scene = "gallery";
    Game.Boot();
    // Noon on 29 December is two and a half days before 2100, which the gallery shows as "2d".
    Clock::Set(DateTime::Of(2099, 12, 29, 12, 0, 0, DateTime::Utc), TimeSpan(0));
    Game.RunSeconds(1.3);
  }
  static SceneObject& At(const std::string& path) { return *Ref(Scenes::FindObject(path)); }
};

TEST_F(GalleryTest, LayoutsWorkOutTheirTexts) {
  for (auto [line, text] : {std::pair("Cooldown", "Ready in 02:02"),
                            {"Steps", "In tens: 120"},
                            {"Century", "2d until 2100"},
                            {"Collapsed", "Crème…"},
                            {"Own", "Line 5, 60 high with its gap"},
                            {"Middle", "The middle of the floor is seen: true"},
                            {"Counter", "The counter is there: true"}})
    Game.Expect(std::string("Values/") + line, text);

  At("Top/Coin").SetActive(false);
  Camera::Main()->Object().SetRotation(FromDegrees({0, 180, 0}));
  // 130 seconds outlast the 02:02 that were left, and the cooldown must stop at zero.
  Game.RunSeconds(130, 1);
  Game.Expect("Values/Cooldown", "Ready in 00:00");
  Game.Expect("Values/Counter", "The counter is there: false");
  Game.Expect("Values/Middle", "The middle of the floor is seen: false");
  EXPECT_FALSE(Scenes::FindObject("Top/Hint")) << "it has faded, and then destroyed itself";
}

TEST_F(GalleryTest, MarksFollowTheWorld) {
  Game.Shot("gallery");
  auto& camera = *Camera::Main();
  camera.Object().LocalPosition.x += 10;
  // The marks need some frames to catch up with the camera after its jump.
  Game.RunSeconds(0.2);
  for (auto [mark, thing] : {std::pair("OnTrophy", "Boxes/trophy"), {"OnGacha", "Boxes/gacha_box"}})
    EXPECT_LT(glm::distance(vec2(At(mark).Position()), vec2(camera.WorldToScreen(At(thing).Position()))), 1) << mark;
  // The signpost is held 40 pixels inside the right edge, turned so that its upper side points to
  // the right.
  EXPECT_NEAR(At("Signpost").Position().x, Screen::Size().x - 40, 1);
  EXPECT_GT(At("Signpost").Up().x, 0.9f);
  EXPECT_LT(glm::distance(At("Sign").Forward(), camera.Object().Forward()), 0.01f);
}

}  // namespace
