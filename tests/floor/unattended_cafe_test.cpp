#include "tests/floor/unattended_cafe.h"

#include <gtest/gtest.h>

// The whole day is a benchmark.
TEST(UnattendedCafeTest, AnHourEndsWithAllAtWorkAndTheCoinsThatWerePromised) {
  EXPECT_EQ(UnattendedCafe().FaultAfter(1, 0.1), "");
}
