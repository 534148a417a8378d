/*
 * Checks a picture that is kept from frame to frame against one painted from nothing. The game is
 * driven by random input, and after each action both pictures are painted from the same stage and
 * compared byte by byte. The kept picture lives through the whole test, so a mistake in an early
 * frame could still show in a later one.
 */
#include <gtest/gtest.h>

#include "engine/view/kept_picture.h"
#include "engine/view/stage.h"
#include "tests/late_game.h"

namespace {

std::vector<uint8_t> Painted(Stage& stage, KeptPicture& picture) {
  ivec2 size(Screen::Size());
  picture.Begin(size);
  stage.Paint(picture);
  picture.End();
  std::vector<uint8_t> pixels(static_cast<size_t>(size.x) * size.y * 4);
  // Four bytes for a pixel and no padding between rows, so that two results can be compared by
  // index.
  picture.Pixels().CopyForScreen({0, 0, float(size.x), float(size.y)}, pixels.data(), size.x * 4);
  return pixels;
}

// Taps, drags, scrolls, goes back or waits at random.
void DoSomething(TestGame& game) {
  auto anywhere = [] { return vec2(Random::Real(), Random::Real()) * Screen::Size(); };
  // The number is 0 to 5. Two of the six values tap, and 5 has no case, so that time passes
  // without input.
  switch (Random::Int(0, 6)) {
    case 0:
    case 1:
      PlayScript::Touch(anywhere());
      break;
    case 2:
      Input::Feed({.Phase = TouchPhase::Began, .Position = anywhere()});
      Input::Feed({.Phase = TouchPhase::Moved, .Position = anywhere()});
      Input::Feed({.Phase = TouchPhase::Ended, .Position = anywhere()});
      break;
    case 3:
      Input::FeedPointer(anywhere());
      Input::FeedWheel(static_cast<float>(Random::Int(-3, 4)));
      break;
    case 4:
      Input::FeedKey("Escape");
      break;
  }
  // The short random wait lets the pictures catch movements at different points.
  game.RunSeconds(Random::Real(0, 0.5));
}

}  // namespace

TEST(KeptPictureTest, MatchesAFullRepaint) {
  constexpr int pictures = 150, rounding = 1;
  LateGame game;
  game.Begin({.Fame = 1300});
  Stage stage;
  KeptPicture kept(Stage::Night);
  for (int i = 0; i < pictures; i++) {
    DoSomething(game);
    // A new picture has nothing to keep and must be painted in full, which makes it the measure
    // for the kept one.
    KeptPicture anew(Stage::Night);
    auto pixels = Painted(stage, kept), wanted = Painted(stage, anew);
    int greatest = 0, different = 0;
    for (size_t at = 0; at < pixels.size(); at++) {
      // The bytes become int before the subtraction, so 3 - 5 is -2 and does not wrap around.
      int difference = std::abs(pixels[at] - wanted[at]);
      greatest = std::max(greatest, difference);
      different += difference > rounding;
    }
    ASSERT_LE(greatest, rounding) << different << " values of picture " << i;

    // The game has not moved since the last painting, so End must return an empty list of changes.
    // Otherwise the picture would be repainted without need.
    kept.Begin(ivec2(Screen::Size()));
    stage.Paint(kept);
    ASSERT_TRUE(kept.End().empty()) << "nothing has changed";
  }
}
