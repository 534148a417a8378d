/*
 * Boots the gallery scene and checks what its texts, gestures, animations and marks show after
 * given stretches of running time. The fixture sets the clock to a fixed moment and runs 1.3
 * seconds before each test, so the expected values count from there. Changing that lead-in shifts
 * the timing in the tests of the cooldown and the jumper.
 */
#include <gtest/gtest.h>

#include "engine/view/fonts.h"
#include "game/cafe/scenery/trail.h"
#include "game/ui/components/ui_progressbar.h"
#include "tests/errors_fail.h"
#include "tests/test_game.h"

namespace {

// The gallery uses each formatter and provider.
struct GalleryTest : testing::Test {
  TestGame Game;
  ErrorsFail Errors;

  GalleryTest() {
    Game.Scene = "gallery";
    Game.Boot();
    // Two and a half days before the year 2100, which the line Century shows as 2d.
    Clock::Set(DateTime::Of(2099, 12, 29, 12, 0, 0, DateTime::Utc), TimeSpan(0));
    Game.RunSeconds(1.3);
  }
  // For objects that must exist; tests that expect one to be gone ask Scenes::FindObject instead.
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
  // Half a turn about the vertical axis makes the camera look away from the floor.
  Camera::Main()->Object().SetRotation(FromDegrees({0, 180, 0}));
  // Longer than the 02:02 of the cooldown, which is 122 seconds, so it ends at zero.
  Game.RunSeconds(130, 1);
  Game.Expect("Values/Cooldown", "Ready in 00:00");
  Game.Expect("Values/Counter", "The counter is there: false");
  Game.Expect("Values/Middle", "The middle of the floor is seen: false");
  EXPECT_FALSE(Scenes::FindObject("Top/Hint")) << "it has faded, and then destroyed itself";
}

TEST_F(GalleryTest, TheFirstDynamicTextEmptiesTheFont) {
  auto draw = [] { return Fonts::Letters("Mugwell", 40, false); };
  auto kept = draw();
  auto& text = At("Top/Hint/Label");
  // With the label off, a second draw must give the same letters as before; only switching it on
  // may change them.
  text.SetActive(false);
  EXPECT_EQ(draw(), kept);
  text.SetActive(true);
  EXPECT_NE(draw(), kept);
}

TEST_F(GalleryTest, HoldingFillsTheBarAndTwoTapsEmptyIt) {
  auto& bar = *At("Gestures/Progress").Get<UIProgressbar>();
  // The time runs after the press and again after the release, so 1.5 makes a long hold, and 0.05
  // makes two taps within 0.2 seconds.
  auto touch = [&](const std::string& button, double seconds) {
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) {
      Input::Feed({.Phase = phase, .Position = At("Gestures/" + button).Position()});
      Game.RunSeconds(seconds);
    }
  };
  Game.Shot("gallery");
  touch("Hold", 1.5);
  EXPECT_EQ(bar.CurrentProgress(), 1);
  for (int tap = 0; tap < 2; tap++) touch("Twice", 0.05);
  EXPECT_EQ(bar.CurrentProgress(), 0);
}

TEST_F(GalleryTest, TheAnimatorTurnsTheFair) {
  auto& ride = *At("Fair").Get<Animator>();
  auto& trail = *At("Fair/Comet").Get<Trail>();
  auto runTo = [&](const char* state) {
    // Goes on frame by frame without asking for extra time, and gives up after 100 frames.
    for (int frame = 0; frame < 100 && ride.State() != state; frame++) Game.RunSeconds(0);
    ASSERT_EQ(ride.State(), state);
  };
  // Waits for Rest first, so that Spin is met at its start and the second that follows is measured
  // from there.
  runTo("Rest");
  runTo("Spin");
  Game.RunSeconds(1);
  EXPECT_TRUE(At("Fair/Spray").Get<Particles>()->IsAlive());
  EXPECT_NEAR(At("Fair/Balloon").LocalScale.x, 1.5, 0.05);
  auto berry = *Rgba::Parse("Berry"), honey = *Rgba::Parse("Honey");
  EXPECT_NEAR(At("Fair/Balloon").Get<Solid>()->Tint().G, (berry.G + honey.G) / 2, 0.03) << "between two clips";
  EXPECT_NEAR(At("Fair/Ticket").Get<Image>()->Value("_Fillpercentage"), 0.6, 0.05);
  EXPECT_NEAR(ToDegrees(At("Fair/Barrier").Rotation()).z, 90, 0.01);
  EXPECT_EQ(At("Rider/Body/Head/Eyes/EyeLeft").Get<Solid>()->Shape.Name(), "Happy");
  EXPECT_GT(trail.Length(), 3);
  Game.Shot("fair");

  runTo("Rest");
  Game.RunSeconds(0.25);
  // The trail was longer than 3 during the spin; it must not be drawn across the jump back.
  EXPECT_LE(trail.Length(), 2) << "the comet has jumped back";
  Game.RunSeconds(1);
  auto stopped = At("Fair/Ride").LocalRotation;
  Game.RunSeconds(0.3);
  EXPECT_EQ(At("Fair/Ride").LocalRotation, stopped);

  EXPECT_NEAR(At("Backdrop").LocalScale.y, 22, 0.01);
  auto& ribbon = *At("Ribbon").Get<Image>();
  EXPECT_NEAR(ribbon.Color.G, berry.G, 0.02);
  EXPECT_NEAR(ribbon.GradientTo->G, honey.G, 0.02);
}

TEST_F(GalleryTest, TheJumperHopsNowAndThen) {
  auto& jumper = *At("Jumper").Get<Animator>();
  EXPECT_TRUE(Scenes::FindObject("Jumper/Confetti"));
  // Together with the lead-in this makes 9.9 seconds. Each round then takes 3 + 7 = 10 seconds, so
  // both rounds look at the same points of the cycle.
  Game.RunSeconds(8.6);
  for (int round = 0; round < 2; round++) {
    EXPECT_EQ(jumper.State(), "Hop");
    Game.RunSeconds(3);
    EXPECT_EQ(jumper.State(), "Sit");
    Game.RunSeconds(7);
  }
  EXPECT_FALSE(Scenes::FindObject("Jumper/Confetti"));
}

TEST_F(GalleryTest, MarksFollowTheWorld) {
  Game.Shot("gallery");
  auto& camera = *Camera::Main();
  // Moves the view after the marks were placed, so they only fit if they are worked out again.
  camera.Object().LocalPosition.x += 10;
  Game.RunSeconds(0.2);
  for (auto [mark, thing] : {std::pair("OnTrophy", "Boxes/trophy"), {"OnGacha", "Boxes/gacha_box"}})
    EXPECT_LT(glm::distance(vec2(At(mark).Position()), vec2(camera.WorldToScreen(At(thing).Position()))), 1) << mark;
  // The signpost is held 40 from the right edge, and its up direction points to the right.
  EXPECT_NEAR(At("Signpost").Position().x, Screen::Size().x - 40, 1);
  EXPECT_GT(At("Signpost").Up().x, 0.9f);
  EXPECT_LT(glm::distance(At("Sign").Forward(), camera.Object().Forward()), 0.01f);
}

}  // namespace
