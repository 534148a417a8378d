/*
 * Checks that WithoutOnce drops a count of one with the comma or space around it and capitalises a
 * text it began, while 11× and 21× stay whole.
 */
#include "game/ui/goal_text.h"

#include <gtest/gtest.h>

TEST(GoalText, LeavesOutACountOfOne) {
  const std::pair<std::string, std::string> cases[] = {
      {"Brew a drip coffee 1×", "Brew a drip coffee"},
      {"Photograph 1×: Armchair", "Photograph: Armchair"},
      {"Bring a manager to level 3, 1×", "Bring a manager to level 3"},
      {"1× vorbeischauen", "Vorbeischauen"},
      {"Roast beans 11×", "Roast beans 11×"},
      {"21× Bohnen rösten", "21× Bohnen rösten"},
  };
  for (auto& [goal, shown] : cases) EXPECT_EQ(WithoutOnce(goal), shown);
}
