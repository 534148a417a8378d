/*
 * Feeds touches frame by frame and checks what the cafe's cameras and the gallery's camera make of
 * them. PlayTouches and Drag turn lists of touches into frames, and the tests then read angles,
 * positions and zoom, or count the signals for taps and ended touches. The cafe tests start from
 * the fixture's finished home screen, while the gallery test starts and resets the program itself.
 */
#include "game/app/scenes/mobile_input_manager.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_logic.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/orbit_camera.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/devtools/gallery/camera_handler.h"
#include "game/ui/ui_tags.h"
#include "tests/floor/cafe_test.h"

namespace {
using enum TouchPhase;

// Plays each group of touches in its own frame.
void PlayTouches(const std::vector<std::vector<Touch>>& frames) {
  for (auto& touches : frames) {
    for (auto& touch : touches) Input::Feed(touch);
    Program::Step(1.0 / 30);
  }
  // One more frame passes without new touches before a test looks at the result.
  Program::Step(1.0 / 30);
}
const vec2 Open(130, 620);  // where no window takes touches
// Three frames: the finger lands, covers the whole way in a single move, and lifts where it
// arrived.
void Drag(vec2 way) { PlayTouches({{{0, Began, Open}}, {{0, Moved, Open + way, way}}, {{0, Ended, Open + way}}}); }

class CameraTest : public CafeTest {};

TEST_F(CameraTest, FingersTurnTheViewWithinLimitsAndTheGameAnywhere) {
  auto cameras = CameraManager::Instance();
  Build<MenuTower>(TowerId::ShotMachine).OnClickObject();
  auto& orbit = cameras->Orbit();
  _game.RunSeconds(1);
  Drag({200, 200});
  EXPECT_NEAR(orbit.Yaw(), 45, 0.01);
  EXPECT_EQ(orbit.Pitch(), 0) << "never from below";

  // The game may set a yaw of 300, which reads back as -60. Once locked, the drag after it changes
  // nothing.
  cameras->RotateOrbitCamera(FromDegrees({20, 300, 0}));
  cameras->LockOrbitCamera(true);
  Drag({200, 0});
  EXPECT_NEAR(orbit.Yaw(), -60, 0.01);

  bool hasArrived = false;
  orbit.MoveTo(10, 10, 35, 1, [&] { hasArrived = true; });
  _game.RunSeconds(0.3);
  // From -60 to 10 the short way is 70 degrees and passes 0. The long way would first go below
  // -60, and the absolute value would grow beyond 60.
  EXPECT_LT(std::abs(orbit.Yaw()), 60) << "the short way round";
  _game.RunSeconds(4);
  EXPECT_TRUE(hasArrived);
  auto& eye = *cameras->GetCamera(CameraType::Main);
  EXPECT_NEAR(ToDegrees(eye.Object().Rotation()).y, 10, 0.5);
  EXPECT_NEAR(eye.Focus, 35, 0.01);

  // Forbidding the orbit clears the focus, and allowing it again resumes the orbit without another
  // tap on the tower.
  CameraLogic::Instance()->AllowOrbit(false);
  EXPECT_EQ(eye.Focus, 0);
  CameraLogic::Instance()->AllowOrbit(true);
  EXPECT_TRUE(cameras->IsCameraOrbiting());
}

TEST_F(CameraTest, AnotherBoundaryHoldsUntilItIsReset) {
  auto cameras = CameraManager::Instance();
  auto& free = *cameras->GetCamera(CameraType::Main)->Object().Get<PanZoom>();
  float top = free.Top;
  cameras->SetCameraBoundary(45, 35, -2, 2);
  // Dragging to the left moves the camera to the right, until the new limit of 2 stops it.
  Drag({-250, 0});
  EXPECT_EQ(free.Object().Position().x, 2);
  EXPECT_EQ(free.Top, 45);
  // The reset comes at one end of the zoom range and the check at the other, so the old limit has
  // to return whatever the zoom was in between.
  free.SetZoom(free.ZoomIn);
  cameras->ResetCameraBoundary();
  free.SetZoom(free.ZoomOut);
  _game.RunSeconds(0.1);
  EXPECT_EQ(free.Top, top);
}

TEST_F(CameraTest, ATallScreenShowsTheWholeBarAndDoorInStoriesToo) {
  // Measures how many pixels a stretch of 16 units around the middle takes up. The screen keeps
  // its width of 540 and only gets taller, so the number has to stay the same within 3 pixels.
  auto width = [this](int height, CameraAnchorType anchor, vec3 middle) {
    Screen::SetSize(540, height);
    auto cameras = CameraManager::Instance();
    cameras->Move(anchor, 0, {.EnablesPanZoomAfter = false});
    _game.RunSeconds(0.1);
    return cameras->ScreenPointOf(middle + vec3(8, 0, 0)).x - cameras->ScreenPointOf(middle - vec3(8, 0, 0)).x;
  };
  const vec3 bar(0, 3, 12);
  EXPECT_NEAR(width(1200, CameraAnchorType::Cat, bar), width(960, CameraAnchorType::Cat, bar), 3);
  auto door = CafeSceneManager::Instance()->GetWorkerSpawnPosition();
  EXPECT_NEAR(width(1200, CameraAnchorType::WorkerDoor, door), width(960, CameraAnchorType::WorkerDoor, door), 3);
}

TEST_F(CameraTest, OnlyOneFingerThatStaysPutIsATap) {
  const vec2 beside = Open + vec2(60, 0);
  struct Case {
    const char* Name;
    std::vector<std::vector<Touch>> Frames;
    int Taps, Ends;
  };
  // A finger that goes there and back ends where it began, so comparing the first and last place
  // alone would take it for a tap. A cancelled touch still ends, but does not tap. Three fingers
  // that lift in the same frame signal no end.
  const Case cases[] = {
      {"a tap", {{{0, Began, Open}}, {{0, Ended, Open}}}, 1, 1},
      {"there and back", {{{0, Began, Open}}, {{0, Moved, beside}}, {{0, Moved, Open}}, {{0, Ended, Open}}}, 0, 1},
      {"cancelled", {{{0, Began, Open}}, {{0, Cancelled, Open}}}, 0, 1},
      {"a pinch", {{{0, Began, Open}}, {{1, Began, beside}}, {{1, Ended, beside}}, {{0, Ended, Open}}}, 0, 1},
      {"three fingers",
       {{{0, Began, Open}},
        {{1, Began, beside}, {2, Began, beside}},
        {{0, Ended, Open}, {1, Ended, beside}, {2, Ended, beside}}},
       0,
       0}};
  int taps = 0, ends = 0;
  Listen(CameraRaycaster::OnReceiverDetected, [&] { taps++; });
  Listen(MobileInputManager::OnEndTouch, [&] { ends++; });
  for (auto& test : cases) {
    taps = ends = 0;
    PlayTouches(test.Frames);
    EXPECT_EQ(taps, test.Taps) << test.Name;
    EXPECT_EQ(ends, test.Ends) << test.Name;
  }
}

TEST(CameraHandlerTest, WalksAlongTheGalleryWithinItsBounds) {
  Program::Start(CONTENT_FOLDER, testing::TempDir() + "gallery", "gallery");
  AddUITags();
  Program::Step(0.1);
  auto handler = CameraHandler::Instance();
  Listener listener;
  vec3 scale(0);
  listener.Listen(handler->OnZoomChanged, [&](vec3 told) { scale = told; });
  Drag({-135, 0});
  // This comes to 13.125 for one drag. Three more would lead to 52.5, so the position after them
  // shows the bound at work.
  EXPECT_NEAR(handler->Object().Position().x, 0.25 * 35 * 1.5, 0.01);
  for (int i = 0; i < 3; i++) Drag({-135, 0});
  EXPECT_EQ(handler->Object().Position().x, handler->BoundsX.y);

  // The pointer is placed before the wheel turns, so the wheel acts at a known spot.
  Input::FeedPointer(Open);
  Input::FeedWheel(-20);
  Program::Step(0.1);
  EXPECT_EQ(handler->Object().Get<Camera>()->FieldOfView, handler->ZoomBounds.y);
  EXPECT_EQ(scale, vec3(0.5f));
  Program::Reset();
}

}  // namespace
