#include <gtest/gtest.h>

// Runs the tests and ends with one plain line that counts them.
int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  Log::SetLevel(LogLevel::Error);
  int result = RUN_ALL_TESTS();
  auto& tests = *testing::UnitTest::GetInstance();
  fmt::print("{} passed, {} failed\n", tests.successful_test_count(), tests.failed_test_count());
  return result;
}
