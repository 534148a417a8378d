#include <gtest/gtest.h>

#include "engine/view/pace.h"

TEST(Pace, FollowsTheDisplay) {
  const std::pair<int, double> displays[] = {{60, 60},  {0, 60},   {59, 59},  {75, 75},  {90, 90},
                                             {120, 60}, {144, 72}, {165, 55}, {240, 60}, {50, 50}};
  for (auto [display, rate] : displays) EXPECT_EQ(Pace::EvenRate(60, display), rate) << display;
  EXPECT_EQ(Pace::EvenRate(30, 75), 37.5);
}
