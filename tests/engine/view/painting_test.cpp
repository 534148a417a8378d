/*
 * Paints small scenes into memory and reads single pixels back as hex colours. The fixture starts
 * the program with a screen of 60 by 80 pixels, and its helpers add cameras, solids, canvases and
 * images whose places turn into pixels by simple sums. Tests of the window choose SDL's dummy
 * video driver, then push events into SDL's queue or resize the window and step the program so
 * that it notices. The tests of the paint order and of the memory target call the engine directly
 * and need no fixture.
 */
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/view/atmosphere.h"
#include "engine/view/memory_target.h"
#include "engine/view/stage.h"

namespace {

struct Painting : testing::Test {
  Painting() {
    Program::Start(CONTENT_FOLDER, testing::TempDir() + "painting");
    Screen::SetSize(60, 80);
  }
  ~Painting() override { Program::Reset(); }

  // Looks along z from -10, so a smaller z is nearer. Without names in sees, the camera also shows
  // things that were given a layer.
  static Camera& AddCamera(int order = 0, const Names& sees = {}) {
    auto& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.Object().LocalPosition = {0, 0, -10};
    camera.IsFlat = true;
    // Half the height of the view in metres: 80 pixels / (2 * 4) = 10 to the metre.
    camera.Size = 4;
    camera.Order = order;
    camera.Sees = sees;  // 10 pixels to the metre
    return camera;
  }
  // The colour must be one that Rgba::Parse can read, since its result is used unchecked. With a
  // Glow of 1 the tests find exactly that colour in the picture.
  static Solid& AddSolid(SolidForm form, vec3 at, vec3 size, const char* colour) {
    auto& solid = SceneObject::Create("Solid").Add<Solid>();
    solid.Object().LocalPosition = at;
    solid.Form = form;
    solid.Size = size;
    solid.Color = *Rgba::Parse(colour);
    solid.Glow = 1;
    return solid;
  }
  static Canvas& AddCanvas(int order = 0) {
    auto& canvas = SceneObject::Create("Canvas").Add<Canvas>();
    canvas.Size = {60, 80};
    canvas.Order = order;
    return canvas;
  }
  // Anchored to the parent's middle, so the offset counts from there. On a canvas as large as the
  // screen a unit is a pixel.
  static Image& AddImage(SceneObject& parent, vec2 offset, vec2 size, const char* colour) {
    auto& object = SceneObject::Create("Image", &parent);
    auto& panel = object.Add<Panel>();
    panel.Anchor = vec4(0.5f);
    panel.Offset = offset;
    panel.Size = size;
    auto& image = object.Add<Image>();
    image.Color = *Rgba::Parse(colour);
    return image;
  }

  static SDL_Window* StartInWindow() {
    Program::Start("", testing::TempDir() + "window");
    Screen::SetSize(60, 80);
    Screen::OpenWindow();
    // SDL goes on counting its windows through the whole process, so the one just opened is looked
    // for from 1 upwards. Without an open window the search would not end.
    Uint32 number = 1;
    while (!SDL_GetWindowFromID(number)) number++;
    return SDL_GetWindowFromID(number);
  }
  static void GiveSize(SDL_Window* window, ivec2 size) {
    SDL_SetWindowSize(window, size.x, size.y);
    for (int frame = 0; frame < 2; frame++) Program::Step(0.02);
  }
  static ivec2 SizeOf(SDL_Window* window) {
    ivec2 size;
    SDL_GetWindowSize(window, &size.x, &size.y);
    return size;
  }

  // The colour of the pixel at this distance from the middle.
  static std::string At(const Picture& picture, int x, int y) {
    // Turns the distance into a place counted from the lower left: on 60 by 80 pixels, (0, -29)
    // becomes (30, 11).
    Rect place{float(picture.Width() / 2 + x), float(picture.Height() / 2 + y), 1, 1};
    auto pixel = picture.Cut(place, 1, 1).Pixels();  // cuts first, because copying all pixels each time would be slow
    return fmt::format("#{:02X}{:02X}{:02X}", uint8_t(pixel[0]), uint8_t(pixel[1]), uint8_t(pixel[2]));
  }
  static std::string Seen(int x, int y) { return At(Screen::Capture(), x, y); }
  // Whether no letter touches the column.
  static bool IsColumnEmpty(const Picture& picture, int x) {
    // Compares 40 rows around the middle with the pixel at (-299, 30), which has to be bare
    // background. This needs a picture 600 pixels wide.
    auto rows = std::views::iota(-20, 20);
    return std::ranges::all_of(rows, [&](int y) { return At(picture, x, y) == At(picture, -299, 30); });
  }
};

struct Counter : Visual {
  int Pictures = 0;
  void Paint(Painter&) override { Pictures++; }
};

constexpr auto red = "#FF0000", green = "#00FF00", blue = "#0000FF", white = "#FFFFFF";

}  // namespace

TEST_F(Painting, NearThingsHideFarOnes) {
  auto& camera = AddCamera();
  AddSolid(SolidForm::Box, {0, 0, 0}, {2, 2, 2}, red);  // first in the tree, and in front
  AddSolid(SolidForm::Ball, {0, 0, 3}, {5, 5, 1}, blue);
  EXPECT_EQ(Seen(0, 0), red);
  // 18 pixels are 1.8 metres: beyond the box, which reaches 1, but within the ball's 2.5.
  EXPECT_EQ(Seen(18, 0), blue);
  camera.Object().LocalPosition.z = 10;
  camera.Object().LocalRotation = FromDegrees({0, 180, 0});
  EXPECT_EQ(Seen(0, 0), blue);
}

TEST_F(Painting, NothingHidesTheCamerasFocus) {
  auto& camera = AddCamera();
  camera.IsFlat = false;
  AddSolid(SolidForm::Box, {0, 0, 10}, {4, 4, 4}, blue);
  AddSolid(SolidForm::Box, {0, 0, 0}, {4, 4, 4}, red);
  AddSolid(SolidForm::Box, {0, -2.2f, -4}, {6, 0.2f, 6}, green);  // a floor
  EXPECT_EQ(Seen(0, 0), red);
  EXPECT_EQ(Seen(0, -29), green);
  // The blue box is 20 metres from the camera. The red one stands in the way and is left out,
  // while the floor lies below the line of sight and stays.
  camera.Focus = 20;
  EXPECT_EQ(Seen(0, 0), blue);
  EXPECT_EQ(Seen(0, -29), green);
}

TEST_F(Painting, DistantThingsArePalerUnlessTheyAreInFocus) {
  auto& camera = AddCamera();
  camera.IsFlat = false;
  AddSolid(SolidForm::Box, {0, 0, 10}, {4, 4, 4}, blue);
  // The box's middle is 20 metres away, twice the distance where paling begins. A focus at 20
  // exempts it, one at 10 does not.
  camera.PaleFrom = 10;
  EXPECT_NE(Seen(0, 0), blue);
  camera.Focus = 20;
  EXPECT_EQ(Seen(0, 0), blue);
  camera.Focus = 10;
  EXPECT_NE(Seen(0, 0), blue);
}

TEST_F(Painting, PartsOfAThingAreSortedAlongItsOwnAxes) {
  AddCamera();
  auto& thing = SceneObject::Create("Thing");
  thing.IsCopy = true;
  thing.LocalRotation = FromDegrees({0, 45, 0});
  // Along the thing's own z axis the board ends at -0.5, where the block begins. Turned by 45
  // degrees, the block's middle comes nearer to the camera than the board's, so going by distance
  // would paint the block on top.
  AddSolid(SolidForm::Box, {0, 0, -0.6f}, {6, 1, 0.2f}, red).Object().SetParent(&thing);  // a long board
  AddSolid(SolidForm::Box, {2, 0, 0}, {1, 1, 1}, blue).Object().SetParent(&thing);        // right behind it
  EXPECT_EQ(Seen(10, 0), red);
}

// Three sticks that each lie over the next one, and a fourth over two of them.
TEST(PaintOrder, PartsInFrontOfACycleArePaintedAfterIt) {
  // Seen from (-10, -10, -10), the second stick is in front of the third by z, the third in front
  // of the fourth by x, and the fourth in front of the second by y. The first ends at x -0.5,
  // before the others begin, so it has to be painted last.
  std::vector<Layered> sticks{
      {{-1, 2, 0}, {-0.5f, 100, 1}}, {{0, 2, 0}, {3, 3, 1}}, {{0, 0, 2}, {1, 3, 3}}, {{2, 0, 0}, {3, 1, 3}}};
  for (auto& stick : sticks) stick.AddSeen({0, 0}, {9, 9});
  auto order = PaintOrder(sticks, vec3(-10));
  EXPECT_EQ(order.back(), 0) << "though it reaches the farthest";
}

TEST(PaintOrder, AnOrderBelowZeroDecidesOnlyWhereTheBoxesDoNot) {
  const Layered floor{.Low{-20, -1, 0}, .High{20, 0, 20}, .Order = -1};
  const Layered carpet{.Low{-20, 0, 5}, .High{20, 0.1f, 40}, .Order = -1};  // on the floor and beyond it
  const Layered cloud{.Low{-9, -9, 30}, .High{9, 2, 40}};
  const Layered pole{.Low{-1, -9, 25}, .High{1, 5, 30}};  // through the carpet, behind the floor
  const Layered glass{.Low{-9, -9, 50}, .High{9, 9, 51}, .Order = 1};
  struct Case {
    const char* What;
    std::vector<Layered> Things;
    std::vector<int> Order;
  };
  // In the ring the boxes put the pole behind the floor and the floor under the carpet, while
  // Order puts the carpet below the pole. The pole's depth gives way, so the result is floor,
  // carpet, pole. The glass shows that an Order above 0 wins even over depth: it is the farthest
  // and still comes last.
  for (auto& [what, things, order] : std::vector<Case>{{"what is behind the floor", {floor, cloud}, {1, 0}},
                                                       {"what stands in the carpet", {pole, carpet}, {1, 0}},
                                                       {"a ring", {pole, carpet, floor}, {2, 1, 0}},
                                                       {"an order above 0", {glass, floor, cloud}, {2, 1, 0}}}) {
    auto seen = things;
    for (auto& thing : seen) thing.AddSeen({0, 0}, {9, 9});
    EXPECT_EQ(PaintOrder(seen, {0, 10, -50}), order) << what;
  }
}

TEST(MemoryTarget, ThinTrianglesKeepTheirColours) {
  constexpr int size = 60;
  constexpr uint8_t dark = 120, bright = 200;
  int painted = 0;
  for (float x = 3; x < size; x++) {
    MemoryTarget target;
    target.Begin(size, size);
    // The third corner lies a tenth of a pixel beside the middle of the long side. In so thin a
    // triangle a small error in the corners' weights would throw the colour out of the range
    // between dark and bright.
    const PaintCorner corners[] = {
        {{1, 1}, {bright, 0, 0}}, {{x, size - 1}, {dark, 0, 0}}, {{(1 + x) / 2 + 0.1f, size / 2.f}, {bright, 0, 0}}};
    const int triangle[] = {0, 1, 2};
    target.Fill(corners, triangle, {});
    auto pixels = target.Take(1).Pixels();
    for (size_t i = 0; i < pixels.size(); i += 4) {
      if (pixels[i + 3] == 0) continue;
      painted++;
      EXPECT_GE(uint8_t(pixels[i]), dark - 1) << x;
      EXPECT_LE(uint8_t(pixels[i]), bright + 1) << x;
    }
  }
  // Without this the test would pass with nothing painted.
  EXPECT_GT(painted, size);
}

TEST_F(Painting, EffectsOfMaterials) {
  AddCamera();
  auto& solid = AddSolid(SolidForm::Cylinder, {0, 0, 0}, {4, 4, 4}, red);
  // The cylinder reaches from y -2 to 2, so a metre fills it up to -1: pixel -15 is within, 0 is
  // not.
  solid.Materials = {Material{.Values = {{"_FillAmount", vec4(1)}}}};  // a metre from its lowest point
  EXPECT_EQ(Seen(0, -15), red);
  EXPECT_NE(Seen(0, 0), red);
  solid.Materials = {Material{.Values = {{"_Fillpercentage", vec4(0.25f)}}}};
  EXPECT_EQ(Seen(-15, 0), red);
  EXPECT_NE(Seen(0, 0), red);
  solid.Materials = {Material{.Values = {{"_Grayscale", vec4(1)}}}};
  // Red counts for about 0.3 of the brightness. 0.3 * 255 = 76.5, and solids and images come out
  // on either side of it, at 77 and 76.
  EXPECT_EQ(Seen(0, 0), "#4D4D4D");
  auto& image = AddImage(AddCanvas().Object(), {0, 0}, {60, 80}, white);
  // The length is given because the bytes contain zeros, at which a plain C string would end.
  image.Sprite = Picture(1, 1, std::string("\xFF\0\0\xFF", 4));
  EXPECT_EQ(Seen(0, 0), red);
  image.Materials = solid.Materials;
  EXPECT_EQ(Seen(0, 0), "#4C4C4C");
}

TEST_F(Painting, OnlyScaledAndTiltedPicturesAreSmoothed) {
  auto& canvas = AddCanvas();
  AddImage(canvas.Object(), {0, 0}, {60, 80}, green);
  auto& image = AddImage(canvas.Object(), {0, 0}, {2, 2}, white);
  image.Sprite = Picture(2, 2, std::string("\xFF\0\0\xFF\0\0\0\0\xFF\0\0\xFF\0\0\0\0", 16));  // red and transparent
  Stage stage;
  auto inWindow = [&](int x, int y) {
    MemoryTarget target;
    target.Begin(60, 80);
    stage.Paint(target);
    return At(target.Take(1), x, y);
  };
  EXPECT_EQ(inWindow(-1, 0), red);
  EXPECT_EQ(inWindow(0, 0), green);
  image.Object().Get<Panel>()->Size = {40, 40};
  EXPECT_EQ(inWindow(-15, 0), red);
  EXPECT_EQ(inWindow(15, 0), green);
  // The centres of the sprite's two columns lie at -10 and 10, and this pixel's centre at 0.5. The
  // clear column thus has 10.5 / 20 = 0.525 of the mix and red 0.475: 0.475 * 255 = 121 = 0x79,
  // and 134 = 0x86 of the green behind comes through.
  EXPECT_EQ(inWindow(0, 0), "#798600") << "the black of clear pixels does not show";
  image.Object().LocalRotation = FromDegrees({0, 0, 90});
  EXPECT_EQ(inWindow(0, 0), "#798600");
}

TEST_F(Painting, CamerasAndCanvasesStackByOrder) {
  AddCamera(0);
  AddSolid(SolidForm::Box, {0, 0, 0}, {4, 4, 1}, red).Object().Layer = "Tower";
  auto& veil = AddCanvas(1);
  AddImage(veil.Object(), {0, 0}, {60, 80}, blue);
  EXPECT_EQ(Seen(0, 0), blue);
  AddCamera(2, "Tower");  // shows only the tower again
  EXPECT_EQ(Seen(0, 0), red);
  // 2.5 metres from the middle is beyond the box: the second camera paints over what is there
  // without clearing it.
  EXPECT_EQ(Seen(25, 0), blue);
  AddImage(AddCanvas(3).Object(), {0, 0}, {10, 10}, green);
  EXPECT_EQ(Seen(0, 0), green);
}

TEST_F(Painting, CanvasesStandInTheWorldToo) {
  AddCamera();
  auto& sign = AddCanvas();
  sign.IsInWorld = true;
  // A unit becomes 0.1 metres or one pixel, so the image ends 20 pixels from the middle.
  sign.Object().LocalScale = vec3(0.1f);
  AddImage(sign.Object(), {0, 0}, {40, 20}, green);
  auto lit = Seen(0, 0);
  EXPECT_TRUE(lit.starts_with("#00") && lit.ends_with("00") && lit != "#000000") << lit;
  EXPECT_EQ(Seen(18, 0), lit);  // a unit is as long as the canvas's scale says
  EXPECT_NE(Seen(22, 0), lit);
  AddSolid(SolidForm::Box, {0, 0, -2}, {1, 1, 1}, red);
  EXPECT_EQ(Seen(0, 0), red);
  EXPECT_EQ(Seen(18, 0), lit);
}

TEST_F(Painting, GroupsFadeAndScrollsClip) {
  auto& canvas = AddCanvas();
  AddImage(canvas.Object(), {0, 0}, {60, 80}, red);
  auto& scroll = AddImage(canvas.Object(), {0, 0}, {20, 20}, green).Object();
  scroll.Add<Scroll>();
  auto& inside = AddImage(scroll, {0, 0}, {40, 40}, blue);
  // The scroll ends 10 pixels from the middle and cuts the larger image inside it: 8 is within, 12
  // is not.
  EXPECT_EQ(Seen(8, 0), blue);
  EXPECT_EQ(Seen(12, 0), red);
  inside.Object().Add<Group>().Alpha = 0;
  EXPECT_EQ(Seen(8, 0), green);
}

TEST_F(Painting, ACameraShootsWhatItSees) {
  auto& camera = AddCamera(0, "Mouse");
  AddSolid(SolidForm::Ball, {0, 0, 0}, {4, 4, 4}, red).Object().Layer = "Mouse";
  AddSolid(SolidForm::Box, {0, 0, -5}, {9, 9, 1}, blue);
  auto picture = camera.Shoot(40, 40);
  EXPECT_EQ(picture.Width(), 40);
  EXPECT_EQ(At(picture, 0, 0), red);
  EXPECT_EQ(picture.Pixels()[3], 0);  // transparent around it
}

// Letters are painted in whole font sizes, which may be larger than in the layout.
TEST_F(Painting, AWordOfAnotherColourKeepsItsDistance) {
  Screen::SetSize(600, 80);
  auto& canvas = AddCanvas();
  canvas.Size = {600, 80};
  auto& label = SceneObject::Create("Label", &canvas.Object()).Add<Label>();
  // Measures the runs of empty columns between letters. The text has four blanks, which are wider
  // than the gaps inside words, so the fourth widest gap is the narrowest blank. The comparison
  // below gives way by one pixel for rounding.
  auto narrowestBlank = [&](const char* text) {
    constexpr int blanks = 4;
    label.Text = text;
    auto picture = Screen::Capture();
    std::vector<int> gaps{0};  // from the first letter on, in pixels
    int x = -290;
    while (IsColumnEmpty(picture, x)) x++;
    for (; x < 290; x++) {
      if (IsColumnEmpty(picture, x))
        gaps.back()++;
      else if (gaps.back() > 0)
        gaps.push_back(0);
    }
    gaps.pop_back();  // after the last letter
    std::ranges::sort(gaps, std::greater());
    return gaps.at(blanks - 1);
  };
  for (float size : {17.3f, 19.4f}) {
    label.FontSize = size;
    EXPECT_GE(narrowestBlank("Serve <color=#FF0000>100</color> cups and cakes"),
              narrowestBlank("Serve 100 cups and cakes") - 1)
        << size;
  }
}

TEST_F(Painting, LinesBeginAlikeHoweverLongTheyAre) {
  Screen::SetSize(600, 80);
  auto& canvas = AddCanvas();
  canvas.Size = {600, 80};
  auto& object = SceneObject::Create("Label", &canvas.Object());
  auto& panel = object.Add<Panel>();
  panel.Anchor = vec4(0.5f);
  panel.Size = {560, 80};
  auto& label = object.Add<Label>();
  label.Align = {0, 0.5f};
  label.FontSize = 17.3f;
  auto beginning = [&](const char* text) {
    label.Text = text;
    auto picture = Screen::Capture();
    int x = -300;
    while (x < 299 && IsColumnEmpty(picture, x)) x++;
    return x;
  };
  EXPECT_NEAR(beginning("Latte"), beginning("Latte, Latte, Latte, Latte, Latte, Latte, Latte, Latte, Latte"), 1);
}

TEST_F(Painting, ACameraThatWasDestroyedInThisFramePaintsNothing) {
  AddCamera().Object().Destroy();
  AddSolid(SolidForm::Box, {0, 0, 0}, vec3(2), red);
  EXPECT_NE(Seen(0, 0), red);
}

TEST_F(Painting, AMinimisedWindowDrawsNothing) {
  // SDL reads the variable when its video starts, so it must be set before the window opens. The
  // dummy driver needs no display.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  Program::Start("", testing::TempDir() + "painting");
  Screen::SetSize(60, 80);
  auto& counter = SceneObject::Create("Canvas").Add<Canvas>().Object().Add<Counter>();
  Screen::OpenWindow();
  // Two frames follow each change, which starts from the state that the one before left. Losing
  // the focus alone does not stop the painting.
  const std::pair<SDL_WindowEventID, int> picturesAfter[] = {{SDL_WINDOWEVENT_FOCUS_LOST, 2},
                                                             {SDL_WINDOWEVENT_MINIMIZED, 0},
                                                             {SDL_WINDOWEVENT_RESTORED, 2},
                                                             {SDL_WINDOWEVENT_MINIMIZED, 0},
                                                             {SDL_WINDOWEVENT_MAXIMIZED, 2}};
  for (auto [change, pictures] : picturesAfter) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(change)}};
    SDL_PushEvent(&event);
    for (int frame = 0; frame < 2; frame++) Program::Step(0.02);
    EXPECT_EQ(std::exchange(counter.Pictures, 0), pictures) << change;
  }
  Screen::CloseWindow();
}

TEST_F(Painting, AWindowShowsTheScreenUntilItIsClosed) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  Program::Start("", testing::TempDir() + "painting");  // without the game's first scene
  Screen::SetSize(60, 80);
  AddCamera();
  std::vector<bool> pauses;
  Listener listener;
  listener.Listen(Program::OnPaused, [&](bool isPaused) { pauses.push_back(isPaused); });
  int frames = 0;
  Program::Run([&] {
    // The quit event is pushed in the first frame and the run ends after a second one, which has
    // nothing to do here.
    if (++frames > 1) return;
    Screen::SetSize(120, 160);
    EXPECT_EQ(Screen::Size(), vec2(120, 160));
    // Window places are fractions from the top left, screen places are pixels from the bottom
    // left: 0.5 * 120 = 60 and (1 - 0.25) * 160 = 120.
    EXPECT_EQ(Screen::FromWindow({0.5f, 0.25f}), vec2(60, 120));
    SDL_Event close{.type = SDL_QUIT};
    SDL_PushEvent(&close);
  });
  Screen::CloseWindow();
  EXPECT_EQ(frames, 2);
  EXPECT_EQ(pauses, std::vector<bool>{true});
}

TEST_F(Painting, AWindowOpensAgainAsThePlayerLeftIt) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  // A window as large as the display counts as maximised. The usual size is what opens when the
  // last one was too small to use: 691 is nine tenths of 768, and 518 is 691 * 60 / 80.
  constexpr ivec2 own{50, 70}, display{1024, 768}, unreadable{12, 4}, usual{518, 691};
  auto tell = [](SDL_WindowEventID change) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(change)}};
    SDL_PushEvent(&event);
    Program::Step(0.02);
  };
  struct Case {
    std::vector<ivec2> Sizes;  // in their order
    bool IsMinimised;
    ivec2 Size;
    bool IsMaximised;
  };
  for (auto& [sizes, isMinimised, size, isMaximised] : std::vector<Case>{{{own}, false, own, false},
                                                                         {{own, display}, false, own, true},
                                                                         {{own, display}, true, own, true},
                                                                         {{display, own}, true, own, false},
                                                                         {{unreadable}, false, usual, false}}) {
    auto window = StartInWindow();
    for (auto& given : sizes) GiveSize(window, given);
    if (isMinimised) tell(SDL_WINDOWEVENT_MINIMIZED);
    Program::End();

    // Both starts share a folder, through which the preferences pass from one run to the next.
    EXPECT_EQ(SizeOf(StartInWindow()), size);
    EXPECT_EQ(Preferences::GetInt("IsWindowMaximised"), isMaximised);
    Program::End();
  }
}

TEST_F(Painting, ASmallDisplayDoesNotMakeTheWindowSmallForGood) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  constexpr ivec2 own{1200, 1600}, display{1024, 768};
  StartInWindow();
  Preferences::SetInt("WindowWidth", own.x);
  Preferences::SetInt("WindowHeight", own.y);
  Program::End();
  auto window = StartInWindow();
  // The kept size does not fit the display, so the window opens smaller. That is not the player's
  // choice and must not replace the kept size, even when the window returns to it from being
  // maximised.
  auto fitted = SizeOf(window);
  EXPECT_LT(fitted.y, display.y);
  for (auto size : {fitted, display, fitted}) GiveSize(window, size);  // maximised for a while
  Program::End();
  StartInWindow();
  EXPECT_EQ(ivec2(Preferences::GetInt("WindowWidth"), Preferences::GetInt("WindowHeight")), own);
  Program::End();
}

TEST_F(Painting, TheKeypadsEnterIsEnter) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  Screen::OpenWindow();
  SDL_Event key{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_KP_ENTER}}};
  SDL_PushEvent(&key);
  Program::Step(0.02);
  EXPECT_TRUE(Input::WentDown("Return"));
  Screen::CloseWindow();
}

TEST_F(Painting, AWindowInTheBackgroundPaintsFewerFrames) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  Program::Start("", testing::TempDir() + "painting");
  auto& counter = SceneObject::Create("Canvas").Add<Canvas>().Object().Add<Counter>();
  int frames = 0;
  float longest = 0;
  Program::Run([&] {
    // Tells the program that it lost the focus; fewer than half of the frames may then be painted.
    // The frames themselves go on, at most about a twentieth of a second apart.
    if (frames++ == 0) Program::OnFocused.Raise(false);
    longest = std::max(longest, Clock::Delta());
    if (Clock::Time() > 1) Program::Quit();
  });
  Screen::CloseWindow();
  EXPECT_GT(frames, 2 * counter.Pictures);
  EXPECT_LE(longest, 0.051f);
}

TEST_F(Painting, TheAtmosphereColoursPartsSpotsAndBackground) {
  AddCamera().Object().LocalRotation = FromDegrees({90, 0, 0});
  Camera::All()[0]->Object().LocalPosition = {0, 20, 0};  // from above, with z upwards
  auto& light = SceneObject::Create("Light").Add<Light>();
  light.Sun = light.Lamp = light.Top = light.Bottom = {0, 0, 0};
  light.FogFrom = 1000;
  AddSolid(SolidForm::Box, {0, 6, 0}, {2, 2, 2}, red).Glow = 0;
  AddSolid(SolidForm::Cylinder, {2, 6, 3}, {2, 0, 2}, white);
  auto& air = light.Object().Add<Atmosphere>();
  const Rgba black{0, 0, 0}, cyan{0, 1, 1};
  struct Case {
    const char* What;
    AtmosphereValues Values;
    int X, Y;
    std::string Colour;
  };
  // Red tinted with cyan is black because the channels are multiplied: 1 * 0, 0 * 1, 0 * 1. The
  // box's top is at y 7, so a gradient from 0 to 4 ends below it, and one from 8 to 20 begins
  // above it and colours it fully.
  for (auto& [what, values, x, y, colour] :
       std::vector<Case>{{"clear air", {}, 0, 0, red},
                         {"tint", {.Tint = cyan}, 0, 0, "#000000"},
                         {"frost", {.Frost = 1, .FrostReach = {0.4f, 0.9f, -9, -5}}, 0, 0, "#EDF7FF"},
                         {"frost elsewhere", {.Frost = 1, .FrostReach = {0.4f, 0.9f, 5, 9}}, 0, 0, red},
                         {"high", {.Gradient = {black, black, {}, {}}, .MinY = 0, .MaxY = 4}, 0, 0, red},
                         {"low", {.Gradient = {black, black, {}, {}}, .MinY = 8, .MaxY = 20}, 0, 0, "#000000"},
                         {"no spots", {.SpotColor = {1, 1, 1, 0}}, 20, 30, "#000000"},
                         {"the far", {.FarAdd = {0, 0, 1}}, -20, 30, blue},
                         {"the middle", {.Middle = {0, 1, 0}, .MiddleMix = {8, 8}}, -20, 0, green}}) {
    // Assigns the whole set of values, so what a case does not name goes back to its default and
    // nothing carries over from the case before.
    static_cast<AtmosphereValues&>(air) = values;
    EXPECT_EQ(Seen(x, y), colour) << what;
  }
  air.SpotColor = {};
  // The flat disc lies at x 2 and z 3, which is pixel (20, 30); (-20, 30) is bare background.
  EXPECT_NE(Seen(20, 30), Seen(-20, 30));
}
