#include <gtest/gtest.h>

#include "engine/view/pace.h"

// Each picture lasts for whole refreshes of the display. The quality levels ask for 60, 45 and 30 a second.
TEST(Pace, FollowsTheDisplay) {
  struct {
    int Display;
    double High, Medium, Low;
  } displays[] = {{60, 60, 60, 30},  {0, 60, 60, 30},     {59, 59, 59, 29.5},   {75, 75, 37.5, 37.5}, {90, 90, 45, 30},
                  {120, 60, 40, 30}, {144, 72, 48, 28.8}, {165, 55, 41.25, 33}, {240, 60, 48, 30},    {50, 50, 50, 25}};
  for (auto& [display, high, medium, low] : displays) {
    EXPECT_EQ(Pace::EvenRate(60, display), high) << display;
    EXPECT_EQ(Pace::EvenRate(45, display), medium) << display;
    EXPECT_EQ(Pace::EvenRate(30, display), low) << display;
  }
}
