#include <gtest/gtest.h>

#include "game/app/scenes/mobile_input_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/mouse.h"
#include "game/cafe/towers/tower.h"
#include "tests/floor/later_cafe.h"

namespace {

// The share of its picture on which a tap reaches the object in focus.
double ReachOf(FocusableObject& thing) {
  constexpr int width = 135, height = 240;
  auto& spotlight = *CameraManager::Instance()->Object().Find("Spotlight")->Get<Camera>();
  auto& picker = *Camera::Main()->Object().Get<CameraRaycaster>();
  auto with = spotlight.Shoot(width, height).Pixels();
  auto size = std::exchange(thing.Object().LocalScale, vec3(0));
  auto without = spotlight.Shoot(width, height).Pixels();
  thing.Object().LocalScale = size;
  double seen = 0, reached = 0;
  for (int pixel = 0; pixel < width * height; pixel++) {
    auto point = (vec2(pixel % width, pixel / width) + 0.5f) / vec2(width, height) * Screen::Size();
    if (with.compare(4 * pixel, 4, without, 4 * pixel, 4) == 0 || Canvas::At(point)) continue;
    seen++;
    reached += picker.TryDetectRaycastReceiver(point) == thing.Object().Get<RaycastReceiver>();
  }
  return seen > 0 ? reached / seen : 0;
}

TEST(FocusTest, TapsReachWhatIsInFocusWhateverStandsBeforeIt) {
  constexpr int pip = 10000;
  constexpr double nearlyAll = 0.85;  // some models are a little larger than the box that takes their taps
  LateGame game;
  game.Begin({.MicePerTower = 4});
  Saved::Managers()->AddManager(pip, 1);
  Saved::Managers()->PlaceManager(1, 0, pip);
  for (int cafe : {1, 0}) {
    EnterCafe(game, cafe);
    game.RunSeconds(20);  // until all mice are at work
    std::vector<FocusableObject*> things;
    for (auto tower : Tower::GetAllTower({TowerType::Menu, TowerType::Ingredient})) things.push_back(tower);
    for (auto mouse : Scenes::FindAll<Mouse>()) things.push_back(mouse);
    for (auto thing : things) {
      thing->Focus(true);
      game.RunSeconds(1.5);
      bool isResting = !thing->Object().GetBelow<Solid>();  // then a chair shows the mouse
      if (!isResting) EXPECT_GT(ReachOf(*thing), nearlyAll) << thing->Object().Name << " in cafe " << cafe;
      game.ReachHome();
    }
  }
}

}  // namespace
