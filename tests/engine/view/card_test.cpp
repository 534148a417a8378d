/*
 * Compares the painter that uses the graphics card with the one that uses the processor. Both
 * paint the same game into windows of the same size, and the average difference of their colours
 * must stay slight. The test goes on to smaller and coarser pictures, and then deletes the card's
 * textures to see whether they are made again. Each painter has its own stage, so the two share no
 * painting state.
 */
#include <SDL2/SDL.h>
#include <SDL2/SDL_opengl.h>
#include <gtest/gtest.h>

#include "engine/view/card_painter.h"
#include "engine/view/processor_painter.h"
#include "tests/late_game.h"

// Graphics drivers never free some of their memory.
extern "C" [[gnu::weak]] void __lsan_disable();
// Both functions are weak, so their addresses are null unless the leak sanitizer is built in. That
// is why they are tested before a call.
extern "C" [[gnu::weak]] void __lsan_enable();

namespace {

// Each painter has its own window, and both paint the same screen. This needs no display, and the processor emulates
// the graphics card.
struct CardTest : testing::Test {
  CardTest() {
    if (__lsan_disable) __lsan_disable();
    // The driver must be chosen before SDL starts its video.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    for (auto& window : Windows) window = SDL_CreateWindow("", 0, 0, Size.x, Size.y, 0);
    Card.emplace(Windows[0]);
    Processor.emplace(Windows[1]);
  }
  ~CardTest() override {
    // The painters must go before their windows. As members they would otherwise be destroyed
    // after this body, when the windows no longer exist.
    Card.reset();
    Processor.reset();
    for (auto window : Windows) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    if (__lsan_enable) __lsan_enable();
  }

  // The average difference between the colours of both pictures, which fill a share of the window.
  double Difference(float share = 1, float fineness = 1) {
    // The share sets the size of the painted part, and the fineness how many pixels the picture
    // has within it.
    auto part = ivec2(vec2(Size) * share);
    SDL_Rect place{0, 0, part.x, part.y};
    Card->Paint(CardStage, place, vec2(part) * fineness);
    Processor->Paint(ProcessorStage, place, vec2(part) * fineness);
    std::vector<uint8_t> pixels(static_cast<size_t>(part.x) * part.y * 4);
    SDL_RenderReadPixels(SDL_GetRenderer(Windows[0]), &place, SDL_PIXELFORMAT_XRGB8888, pixels.data(), part.x * 4);
    auto other = SDL_GetWindowSurface(Windows[1]);
    double sum = 0;
    for (size_t i = 0; i < pixels.size(); i++) {
      // The pixels read from the card lie without gaps, but rows of a window surface may be
      // padded. The place is therefore split into row and column, and the row is multiplied by the
      // pitch.
      size_t row = i / (part.x * 4), column = i % (part.x * 4);
      // The fourth byte of a pixel holds no colour and is skipped. It still counts in the divisor,
      // so a difference of 2 in every colour gives 1.5.
      if (column % 4 < 3)
        sum += std::abs(pixels[i] - static_cast<uint8_t*>(other->pixels)[row * other->pitch + column]);
    }
    return sum / static_cast<double>(pixels.size());
  }

  static void LoseTextures() {
    // The functions are fetched at run time, so the test need not be linked with OpenGL. They
    // delete the textures without telling the painter.
    auto isTexture = reinterpret_cast<decltype(&glIsTexture)>(SDL_GL_GetProcAddress("glIsTexture"));
    auto remove = reinterpret_cast<decltype(&glDeleteTextures)>(SDL_GL_GetProcAddress("glDeleteTextures"));
    for (GLuint texture = 1; texture < 10'000; texture++)
      if (isTexture(texture)) remove(1, &texture);
  }

  const ivec2 Size{540, 960};
  std::array<SDL_Window*, 2> Windows{};
  std::optional<CardPainter> Card;
  std::optional<ProcessorPainter> Processor;
  Stage CardStage, ProcessorStage;
};

}  // namespace

TEST_F(CardTest, PaintsWhatTheProcessorPaints) {
  constexpr double slight = 0.5;
  ASSERT_TRUE(Card->IsOpen());
  EXPECT_TRUE(Card->IsPlayed());
  LateGame game;
  game.Begin({.Fame = 1300});
  EXPECT_LT(Difference(), slight);
  game.OpenApp(AppType::Achievement);
  EXPECT_LT(Difference(0.5f), slight);
  game.PressBack();
  game.RunSeconds(1);
  EXPECT_LT(Difference(), slight) << "enlarged after a list";
  EXPECT_LT(Difference(1, 0.67f), slight);

  LoseTextures();
  // The pictures must differ now, or the checks after it would prove nothing.
  EXPECT_GT(Difference(), slight);
  Clock::Pass(3600);
  game.RunSeconds(0.1);
  EXPECT_LT(Difference(), slight) << "after the game was asleep";
  LoseTextures();
  // No game time passes before the next painting, so the event alone must bring the textures back.
  SDL_Event reset{.type = SDL_RENDER_DEVICE_RESET};
  SDL_PushEvent(&reset);
  EXPECT_LT(Difference(1, 0.67f), slight) << "the driver reports lost textures";
  EXPECT_LT(Difference(), slight);
}
