/*
 * Sends a worker from a starting place to a dozing place and back in two later cafes, collecting
 * the animation states it passes through. Its checks sit inside the waiting condition, so they
 * watch the walk itself and not just the arrival.
 */
#include <gtest/gtest.h>

#include "tests/floor/climber.h"
#include "tests/floor/later_cafe.h"

namespace {

struct WayOut {
  int Cafe;
  vec3 Goal;  // a place to doze
  std::set<std::string> Poses;
};

class MouseWays : public testing::TestWithParam<WayOut> {};

TEST_P(MouseWays, LeadToTheDozingPlacesAndBack) {
  auto& way = GetParam();
  LateGame game;
  game.Begin();
  EnterCafe(game, way.Cafe);
  auto& mouse = Assets::Get<Template>("Worker").Spawn().Add<Climber>();
  mouse.Initialize(false);
  mouse.Object().Get<Walker>()->Warp({8, 0, -4});
  mouse.SetState(MouseState::Move);
  auto animator = mouse.Object().GetBelow<Animator>();
  std::set<std::string> poses;
  for (auto goal : {way.Goal, vec3(-8, 0, -4)}) {
    mouse.WalkTo(goal);
    game.RunUntil([&] {
      // The insertion reports success at the first sight of a state, so a listed pose is pictured
      // once per test although the condition runs repeatedly.
      bool isNew = poses.insert(animator->State()).second;
      if (isNew && way.Poses.contains(animator->State())) game.Shot("way_" + animator->State());
      EXPECT_TRUE(animator->Object().IsActive()) << "it never vanishes in front of a hole";
      bool hangs = animator->State().starts_with("Y_");
      EXPECT_TRUE(!hangs || mouse.Object().Up().y > 0.99f) << "it hangs upright";
      EXPECT_TRUE(!hangs || mouse.Object().Position().y > -0.2f) << "it stays above the floor";
      return glm::distance(mouse.Object().Position(), goal) < 1;
    });
  }
  // The comparison needs sorted ranges, which std::set provides; poses beyond the listed ones are
  // allowed.
  EXPECT_TRUE(std::ranges::includes(poses, way.Poses));
}
INSTANTIATE_TEST_SUITE_P(Cafe, MouseWays,
                         testing::Values(WayOut{3, {14.5, -0.8, 37.4}, {"Sliding_Idle"}},
                                         WayOut{4, {18.9, 12.4, 16}, {"Y_Down", "Y_Up"}}));

}  // namespace
