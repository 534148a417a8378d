/*
 * Checks which box a ray picks and how a camera with a PanZoom answers the fingers. The first test
 * puts up boxes with AddBox and asks TouchBox::Pick directly. The second feeds touches and steps
 * the program after each one, and its parts build on each other: finger 0 stays down from the pan
 * through the pinch to the drag against the left limit.
 */
#include <gtest/gtest.h>

namespace {

struct FloorTest : testing::Test {
  ~FloorTest() override { Program::Reset(); }
  static SceneObject& AddBox(const char* name, vec3 place, const char* layer) {
    auto& object = SceneObject::Create(name);
    object.SetPosition(place);
    object.Layer = layer;
    object.Add<TouchBox>().Size = {2, 4, 2};
    return object;
  }
};

TEST_F(FloorTest, PicksTheNearestBoxOnTheRay) {
  auto &near = AddBox("Near", {0, 0, 5}, "Cat"), &far = AddBox("Far", {0, 0, 10}, "Tower");
  Ray ray{{0, 1, 0}, {0, 0, 1}};
  EXPECT_EQ(TouchBox::Pick(ray), &near);
  EXPECT_EQ(TouchBox::Pick(ray, "Tower"), &far);
  EXPECT_EQ(TouchBox::Pick({{0, 1, 20}, {0, 0, 1}}), nullptr) << "both lie behind";
  // The box is 2 wide, so a ray at x = 1.2 passes its side at 1. Turned by 45 degrees, its corner
  // reaches out to 1.41 and the same ray hits.
  EXPECT_EQ(TouchBox::Pick({{1.2, 1, 0}, {0, 0, 1}}), nullptr);
  near.SetRotation(FromDegrees({0, 45, 0}));
  EXPECT_EQ(TouchBox::Pick({{1.2, 1, 0}, {0, 0, 1}}), &near);
  near.Destroy();
  EXPECT_EQ(TouchBox::Pick(ray), &far);
}

TEST_F(FloorTest, CameraFollowsTheFingers) {
  auto& eye = SceneObject::Create("Main Camera");
  eye.SetPosition({0, 40, -119});
  eye.SetRotation(FromDegrees({15, 0, 0}));
  auto& camera = eye.Add<Camera>();
  camera.FieldOfView = 35;
  auto& panZoom = eye.Add<PanZoom>();
  panZoom.Top = 60;
  panZoom.Bottom = 30;
  panZoom.Left = -40;
  panZoom.Right = 40;
  panZoom.ZoomIn = 15;
  panZoom.ZoomOut = 35;
  auto touch = [](int finger, TouchPhase phase, vec2 position) {
    Input::Feed({finger, phase, position});
    Program::Step(1.0 / 60);
  };
  // Follows the screen ray down to y = 0. While one finger pans, the ground point found this way
  // has to stay under it.
  auto groundAt = [&](vec2 screen) {
    auto ray = camera.ScreenRay(screen);
    return ray.From + ray.Way * (-ray.From.y / ray.Way.y);
  };

  auto grabbed = groundAt({200, 300});
  touch(0, TouchPhase::Began, {200, 300});
  touch(0, TouchPhase::Moved, {260, 240});
  EXPECT_LT(glm::distance(groundAt({260, 240}), grabbed), 0.05);

  touch(1, TouchPhase::Began, {260, 440});
  touch(1, TouchPhase::Moved, {260, 640});
  // The fingers go from 200 to 400 apart, which halves the zoom from 35 and stays above ZoomIn.
  EXPECT_FLOAT_EQ(panZoom.Zoom(), 17.5);
  touch(1, TouchPhase::Ended, {260, 640});
  touch(0, TouchPhase::Moved, {2000, 240});
  EXPECT_EQ(eye.Position().x, -40);
  touch(0, TouchPhase::Ended, {2000, 240});

  SceneObject::Create("Window").Add<Canvas>().Object().Add<Button>();
  for (int i = 0; i < 200; i++) Program::Step(1.0 / 60);  // until it comes to rest
  auto before = eye.Position();
  touch(0, TouchPhase::Began, {200, 300});
  touch(0, TouchPhase::Moved, {200, 500});
  EXPECT_EQ(eye.Position(), before) << "the touch belongs to the window";

  camera.FieldOfView = 45;
  // 44 lies beyond ZoomOut, which is 35, but within the present view of 45.
  panZoom.SetZoom(44);
  EXPECT_EQ(panZoom.Zoom(), 44) << "from a wider view, it does not jump to the limit";
}

}  // namespace
