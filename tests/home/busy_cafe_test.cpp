/*
 * Drives one late game through five cafes, fills each with towers, and waits until enough mice are
 * in the middle of the screen and the brew button can be pressed. The portrait comes after that
 * wait, so it shows a cafe at work. If the environment variable PICTURES names a folder, the
 * portraits are joined into one row and written there as a PNG.
 */
#include <gtest/gtest.h>

#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/worker_mouse.h"
#include "tests/floor/later_cafe.h"
#include "tests/see_all_stories.h"

namespace {

constexpr int AllMedals = 10000, AllTowers = 99, Cafes = 5;

// Mice on the screen, but not at its edges.
int MiceInSight() {
  const Rect middle{70, 250, 380, 400};
  return std::ranges::count_if(Scenes::FindAll<WorkerMouse>(), [&](auto mouse) {
    return middle.Contains(vec2(CameraManager::Instance()->ScreenPointOf(mouse->Object().Position())));
  });
}

void GrowAndFurnish(LateGame& game) {
  if (SceneControl::CurrentCafeIndex() > 0) Saved::CurrentCafe()->SetTerrainStage(1);
  Saved::CurrentCafe()->AddFame(AllMedals);
  // Stage and fame are set before the reload, so that the scene starts with them. The reload
  // leaves home to be reached again before towers are added.
  SceneControl::ReloadCurrentCafeScene();
  game.ReachHome();
  LateGame::AddTowers({.Towers = AllTowers});
  constexpr double settling = 30;  // seconds: all crews come through one door
  game.RunSeconds(settling, 0.25);
}

// The middle of the cafe, without the buttons and bubbles in front of it.
Picture TakePortrait(TestGame& game) {
  std::vector<SceneObject*> canvases;
  for (auto canvas : Canvas::All())
    if (!canvas->IsInWorld) canvases.push_back(&canvas->Object());
  for (auto canvas : canvases) canvas->SetActive(false);
  if (auto props = Scenes::FindObject("SeasonalProps")) props->SetActive(false);  // they are the same everywhere
  game.RunSeconds(0.1);
  auto portrait = Screen::Capture().Cut({20, 150, 500, 720}, 240, 346);
  for (auto canvas : canvases) canvas->SetActive(true);
  return portrait;
}

// There must be at least one picture, and all need the size of the first. Five that are 240 pixels
// wide give (240 + 6) * 5 - 6 = 1224 pixels.
Picture SideBySide(const std::vector<Picture>& pictures) {
  constexpr int gap = 6, bytes = 4;  // of a pixel
  int width = pictures.front().Width(), height = pictures.front().Height();
  std::vector<std::string> all;
  for (auto& picture : pictures) all.push_back(picture.Pixels());
  std::string pixels;
  for (size_t row = 0, length = width * bytes; row < size_t(height); row++)
    for (auto& each : all) {
      // Addresses are compared, not pixels, so two equal pictures still get a gap between them.
      if (&each != &all.front()) pixels.append(gap * bytes, '\0');
      pixels.append(each, row * length, length);
    }
  return {(width + gap) * static_cast<int>(all.size()) - gap, height, pixels};
}

// With PICTURES=<folder>, it takes the picture for the README.
TEST(BusyCafe, HasMiceAtWorkAndAGuestAtTheBarInEachOfTheFive) {
  constexpr int bustle = 6;
  LateGame game;
  game.Begin({.Fame = AllMedals});
  SeeAllStories();
  std::vector<Picture> portraits(Cafes);
  for (int cafe : {1, 2, 3, 4, 0}) {
    EnterCafe(game, cafe);
    GrowAndFurnish(game);
    CameraManager::Instance()->Move(CameraAnchorType::Cafe, 0);
    game.RunUntil([&] {
      game.ReachHome();
      return MiceInSight() >= bustle && PlayScript::CanPress("InGame/Brew");
    });
    // The visits end with cafe 0, but the index puts its portrait first in the row.
    portraits[cafe] = TakePortrait(game);
  }
  if (auto folder = std::getenv("PICTURES"))
    Files::Write(fmt::format("{}/cafes.png", folder), SideBySide(portraits).Png());
}

}  // namespace
