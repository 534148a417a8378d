#include <gtest/gtest.h>

#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

namespace {

// On the screen, and not behind the buttons at its edges.
int MiceInSight() {
  const Rect middle{70, 250, 380, 400};
  return std::ranges::count_if(Scenes::FindAll<WorkerMouse>(), [&](auto mouse) {
    return middle.Contains(vec2(CameraManager::Instance()->ScreenPointOf(mouse->Object().Position())));
  });
}

// Its picture is that of the README.
TEST(BusyCafe, ShowsMiceAtWorkAndAGuestAtTheBar) {
  constexpr int bustle = 8;
  LateGame game;
  game.Begin({.Fame = 750, .Towers = 14, .MicePerTower = 3});
  for (int level = 60; auto& tower : Saved::Towers()->TowerModelDict) tower.SetLevel(level -= 2);
  Saved::Resources()->AddCash(640, {}, "");
  game.ComeBack();

  SimulatedPlayer player(game, {"FloorHabit", "PopupHabit", "AttendanceHabit", "MailHabit", "ShopHabit"});
  player.PlayToHome(2);
  CameraManager::Instance()->Move(CameraAnchorType::Cafe, 0);
  game.RunSeconds(1);
  player.PlayUntil([&] { return MiceInSight() >= bustle && PlayScript::CanPress("InGame/Brew"); });
  CameraManager::Instance()->Move(CameraAnchorType::Cafe, 0);  // the player may have swiped
  game.RunSeconds(1);                                          // what the player has collected has landed
  game.Shot("cafe");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
}

}  // namespace
