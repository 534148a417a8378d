#include <execinfo.h>
#include <gtest/gtest.h>

#include <csignal>

// Watches less freed memory and records shorter stacks, for speed: with the usual 256 MB, each allocation fetches a
// cold page.
extern "C" const char* __asan_default_options() { return "quarantine_size_mb=32:malloc_context_size=10"; }

// Only for the build without sanitizers, which print the stack themselves.
void TellWhereItCrashed(int signal) {
  std::array<void*, 40> calls;
  backtrace_symbols_fd(calls.data(), backtrace(calls.data(), static_cast<int>(calls.size())), STDERR_FILENO);
  std::signal(signal, SIG_DFL);
  std::raise(signal);
}

// Tests share a process and run in any order: a program that was only reset would start again in the next test.
class ProgramEnder : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo&) override { Program::End(); }
};

// Runs the tests and ends with one plain line that counts them.
int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  if (!__has_feature(address_sanitizer)) std::signal(SIGSEGV, TellWhereItCrashed);
  std::string folder = std::filesystem::temp_directory_path() / "mugwell-tests-XXXXXX";
  setenv("TEST_TMPDIR", mkdtemp(folder.data()), 1);  // parallel runs have their own folders
  setenv("LC_ALL", "en_US.UTF-8", 1);                // the game's texts are English on any machine
  Log::SetLevel(LogLevel::Error);
  testing::UnitTest::GetInstance()->listeners().Append(new ProgramEnder);
  int result = RUN_ALL_TESTS();
  std::filesystem::remove_all(folder);
  auto& tests = *testing::UnitTest::GetInstance();
  fmt::print("{} passed, {} failed\n", tests.successful_test_count(), tests.failed_test_count());
  return result;
}
