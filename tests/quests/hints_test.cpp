/*
 * Plays a booted game onward by pressing the quest, brew and bubble buttons where possible, and
 * otherwise touching the spot a highlight points at. The loop ends at the goal index or when the
 * time budget is spent, so a missing hint shows up as an index that is too low.
 */
#include <gtest/gtest.h>

#include "game/cafe/camera_manager.h"
#include "game/save/models/quest_data_model.h"
#include "tests/simulated_player.h"

namespace {

bool Press(const std::string& path) {
  if (!PlayScript::CanPress(path)) return false;
  PlayScript::Press(path);
  return true;
}
// The finger on the screen wins over the arrow in the world, whose target lies 5 units below it.
void TouchWhereHintsPoint() {
  if (auto finger = PlayScript::Find("HighlightGuide_Screen"))
    PlayScript::Touch(vec2(finger->Position()));
  else if (auto arrow = PlayScript::Find("HighlightGuide_World/Arrow"))
    PlayScript::Touch(vec2(CameraManager::Instance()->ScreenPointOf(arrow->Position() - vec3(0, 5, 0))));
}

// A player who only follows the bubbles and hints of the home screen can complete the first quests.
TEST(Hints, LeadFromQuestToQuest) {
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game);
  player.Play(1);
  auto quest = [] { return Saved::Quests()->GetMainQuestIndex(); };
  constexpr int goal = 16;
  constexpr double look = 2.5, patience = 20 * 60;  // seconds
  for (double played = 0; played < patience && quest() < goal; played += look) {
    if (player.TopWindow() != "Home") {
      for (int taps = 0; taps < 3 && Press("FocusMode/LevelUp"); taps++) game.RunSeconds(0.3);
      // Play counts in minutes, look in seconds.
      player.Play(look / 60);
      continue;
    }
    if (!Press("Home/QuestComplete") && !Press("InGame/Brew") && !Press("InGame/Bubble/Button")) TouchWhereHintsPoint();
    game.RunSeconds(look);
  }
  EXPECT_EQ(quest(), goal);
}

}  // namespace
