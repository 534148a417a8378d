#include <gtest/gtest.h>

#include "game/app/program_options.h"

// Plays the program as somebody at its command line would. The pictures stay in the build's folder to be looked at.
TEST(Scripts, PlayTheFirstAndTheSecondRun) {
  auto folder = std::filesystem::current_path() / "build/pictures";
  auto home = testing::TempDir() + "scripts";
  std::filesystem::remove_all(home);
  auto back = std::filesystem::current_path();
  for (std::string run : {"first_run", "second_run"}) {
    std::filesystem::create_directories(folder / run);
    std::filesystem::current_path(folder / run);
    auto script = std::string(CONTENT_FOLDER "/../tests/scripts/") + run + ".txt";
    EXPECT_NO_THROW(ProgramOptions::Read({"--headless", "--home", home, "--seed", "1", "--script", script}).Run());
    EXPECT_TRUE(std::filesystem::exists("cafe.png"));
  }
  std::filesystem::current_path(back);
}
