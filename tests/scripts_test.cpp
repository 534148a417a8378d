#include <gtest/gtest.h>

#include "game/app/program_options.h"

namespace {

// Runs a script as from the command line. Its pictures stay in the build folder, so that you can look at them.
void Play(const std::string& script, const std::string& home) {
  auto back = std::filesystem::current_path();
  auto folder = back / "build/pictures" / script;
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  std::filesystem::current_path(folder);
  auto file = CONTENT_FOLDER "/../tests/scripts/" + script + ".txt";
  EXPECT_NO_THROW(ProgramOptions::Read({"--headless", "--home", home, "--seed", "1", "--script", file}).Run())
      << script;
  EXPECT_FALSE(std::filesystem::is_empty(folder));
  std::filesystem::current_path(back);
}
std::string NewHome() {
  auto home = testing::TempDir() + "scripts";
  std::filesystem::remove_all(home);
  return home;
}

TEST(Scripts, PlayTheFirstAndTheSecondRun) {
  auto home = NewHome();
  Play("first_run", home);
  Play("second_run", home);
}

TEST(Scripts, PlayTheFirstFiveMinutes) { Play("first_five_minutes", NewHome()); }

}  // namespace
