/*
 * Checks how command line words become options, and what the user reads when a start fails.
 * FailureOf reads and runs the words with a home inside Folder and turns an exception into its
 * text, so that a test can look for the offending value in it. Tests that call Program::Start
 * themselves also end the program. The destructor resets the target server, because that choice
 * outlives a soft restart and would reach the next test.
 */
#include "game/app/program_options.h"

#include <gmock/gmock.h>

#include "engine/device/closed_preferences.h"

#include "game/app/folder_lock.h"
#include "game/app/start/start_card.h"

namespace {

using Words = std::vector<std::string>;

struct ProgramOptionsTest : testing::Test {
  std::string Folder = testing::TempDir() + "program_options";

  // The folder has the same name in every run, so leftovers must go before a test relies on a file
  // being absent.
  ProgramOptionsTest() { std::filesystem::remove_all(Folder); }
  ~ProgramOptionsTest() override { ReleaseSettings::SetTargetServer({}); }

  // The error that the user sees; empty if all went well.
  std::string FailureOf(Words words) {
    // A test may pass its own --home. It then comes after this one, and the error must name the
    // later value.
    words.insert(words.begin(), {"--home", Folder + "/player"});
    try {
      ProgramOptions::Read(words).Run();
      return "";
    } catch (const std::exception& error) {
      return error.what();
    }
  }
};

TEST_F(ProgramOptionsTest, RefusesInvalidValues) {
  // The message must contain words[0], so an error has to name the option and not only the bad
  // value. A lone "--seconds" lacks its value, and "--sped" is no option at all.
  for (auto& words : std::vector<Words>{{"--seconds", "-5"},
                                        {"--seconds", "nan"},
                                        {"--seconds"},
                                        {"--seed", "-1"},
                                        {"--seed", "1.5"},
                                        {"--speed", "1e-30"},
                                        {"--target", "moon"},
                                        {"--painter", "brush"},
                                        {"--sped", "2"}})
    EXPECT_THAT([&] { ProgramOptions::Read(words); },
                testing::ThrowsMessage<ProgramOptions::Mistake>(testing::HasSubstr(words[0])));
  // This seed is 2^64 - 1, the greatest that fits. Reading it through a signed or floating type
  // would change it.
  auto options = ProgramOptions::Read({"--seed", "18446744073709551615", "--speed", "0.5", "--target", "dev"});
  EXPECT_EQ(options.Seed, UINT64_MAX);
  EXPECT_EQ(options.Speed, 0.5);
  EXPECT_EQ(options.Target, TargetServer::DEV);
  EXPECT_TRUE(std::filesystem::equivalent(options.Content, CONTENT_FOLDER));
}

TEST_F(ProgramOptionsTest, TheSaveFolderDoesNotDependOnTheWorkingDirectory) {
  // Copied into a string, because the pointer from getenv may not survive unsetenv. It is put back
  // at the end for later tests in this process.
  const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
  unsetenv("HOME");
  EXPECT_TRUE(std::filesystem::path(ProgramOptions::Read({}).Home).is_absolute());
  if (!home.empty()) setenv("HOME", home.c_str(), 1);
}

TEST_F(ProgramOptionsTest, AFailedStartNamesItsCause) {
  auto file = Folder + "/file";
  auto content = Folder + "/content";
  // A plain file where folders are expected: nothing can be created below it, so "--home
  // file/below" must fail.
  Files::Write(file, "");
  std::filesystem::copy(CONTENT_FOLDER, content, std::filesystem::copy_options::recursive);
  Files::Write(content + "/tables/Tower.json", "broken");
  for (auto& [option, value] : TextMap{{"--scene", "nope"},
                                       {"--server", file},
                                       {"--home", file + "/below"},
                                       {"--script", Folder + "/none.txt"},
                                       {"--content", content}})
    EXPECT_THAT(FailureOf({"--headless", "--seconds", "60", option, value}), testing::HasSubstr(value));
  // A folder takes the name of the database file, so the server folder exists but its database
  // cannot be opened.
  std::filesystem::create_directories(Folder + "/odd/game_server.sqlite");
  EXPECT_THAT(FailureOf({"--headless", "--server", Folder + "/odd"}), testing::HasSubstr(Folder + "/odd"));
  EXPECT_THAT(FailureOf({"--headless", "--content", Folder}), testing::HasSubstr(Folder));
  EXPECT_EQ(FailureOf({"--headless", "--seconds", "1", "--scene", "gallery"}), "");
}

TEST_F(ProgramOptionsTest, ASecondStartIsRefusedInTheLanguageOfTheFirst) {
  auto home = Folder + "/player";
  Program::Start(CONTENT_FOLDER, home);
  FolderLock first(home);
  Localization::SetLanguage("German");
  Preferences::Save().Wait();
  EXPECT_THROW(ProgramOptions::Read({"--home", home}).Run(), StartCard::NoGame);
  EXPECT_EQ(Preferences::TextIn(home, "Language"), "German");
  EXPECT_EQ(Preferences::TextIn(Folder, "Language"), "");
  Program::End();
}

TEST_F(ProgramOptionsTest, PlayersGetTheLiveServerAndAChosenTargetSurvivesASoftRestart) {
  Program::Start(CONTENT_FOLDER, Folder);
  EXPECT_EQ(ReleaseSettings::TargetServer(), TargetServer::LIVE);
  ReleaseSettings::SetTargetServer(TargetServer::DEV);
  Program::Reset();
  EXPECT_EQ(ReleaseSettings::TargetServer(), TargetServer::DEV);
  Program::End();
}

}  // namespace
