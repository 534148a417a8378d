#include "tests/floor/unattended_cafe.h"

#include <gtest/gtest.h>

// A benchmark plays a whole day.
TEST(UnattendedCafeTest, AfterAnHourNobodyIsStuckAndTheIncomeIsAsPromised) {
  EXPECT_EQ(UnattendedCafe().FaultAfter(1, 0.1), "");
}
