/*
 * Tests the preferences on a real folder: they outlast a reopening, a killed process and a damaged
 * file. The fixture empties the folder and opens it before a test, and closes it afterwards. Tests
 * that hand the folder to a child process or overwrite the file close the preferences first and
 * open them again to look at the result.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

struct PreferencesTest : testing::Test {
  std::string Folder = testing::TempDir() + "preferences";
  PreferencesTest() {
    std::filesystem::remove_all(Folder);
    std::filesystem::create_directories(Folder);
    Preferences::Open(Folder);
  }
  ~PreferencesTest() { Preferences::Close(); }
};

// Sets two preferences to the same number in each frame, and reports each number that is on the disk.
[[noreturn]] void WriteUntilKilled(const std::string& folder, int start, int pipe) {
  Preferences::Open(folder);
  for (int i = start;; i++) {
    Preferences::SetInt("First", i);
    // The dots give the text a different length from frame to frame, up to 4999. The number stands
    // in front of them, so that atoi can read it back.
    Preferences::SetText("Second", std::to_string(i) + std::string(i % 5000, '.'));
    Preferences::Save().Wait();
    // The number is sent after the save has been waited for, so the parent may count on finding
    // it. _exit skips the exit handlers that the fork copied from the test program.
    if (write(pipe, &i, sizeof(i)) != sizeof(i)) _exit(1);
  }
}

}  // namespace

TEST_F(PreferencesTest, SurviveARestart) {
  Preferences::SetInt("Int", -3);
  Preferences::SetFloat("Float", 0.1f);
  Preferences::SetText("Text", "Café\n\t\"");
  Preferences::SetInt("Gone", 1);
  FrameSteps::SavePreferences();
  Preferences::Delete("Gone");
  // The first round reads what was just set, the second what a reopening brings back. "Gone" was
  // deleted after a save, so the second round also shows that the deletion lasts.
  for (int run = 0; run < 2; run++) {
    EXPECT_EQ(Preferences::GetInt("Int"), -3);
    EXPECT_EQ(Preferences::GetFloat("Float"), 0.1f);
    EXPECT_EQ(Preferences::GetText("Text"), "Café\n\t\"");
    EXPECT_FALSE(Preferences::Has("Gone"));
    EXPECT_EQ(Preferences::GetInt("Text", 7), 7) << "the stored value has another type";
    Preferences::Open(Folder);
  }
  Preferences::DeleteAll();
  Preferences::Open(Folder);
  EXPECT_FALSE(Preferences::Has("Int"));
}

TEST_F(PreferencesTest, AreNeverHalfWrittenWhenTheProgramIsKilled) {
  Preferences::Close();
  int next = 1;
  for (int kill = 0; kill < 8; kill++) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    auto child = fork();
    if (child == 0) WriteUntilKilled(Folder, next, ends[1]);
    // The parent must give up its own writing end, or the last read below would wait forever
    // instead of meeting the end of the pipe.
    close(ends[1]);
    int told = next - 1, number = 0;
    // The child is killed after 1 to 8 reports and a further wait of 0 to 2317 microseconds, so
    // that the kill meets it at different points of its work.
    for (int i = 0; i < 1 + kill && read(ends[0], &number, sizeof(number)) == sizeof(number); i++) told = number;
    usleep(kill * 331);
    ::kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    while (read(ends[0], &number, sizeof(number)) == sizeof(number)) told = number;
    close(ends[0]);

    Preferences::Open(Folder);
    int stored = Preferences::GetInt("First");
    EXPECT_GE(stored, told);
    // The child may be killed between saving a number and reporting it. After a report of 5, the
    // disk may therefore hold 5 or 6.
    EXPECT_LE(stored, told + 1);
    EXPECT_EQ(std::atoi(Preferences::GetText("Second").c_str()), stored) << "one frame is written as a whole";
    Preferences::Close();
    next = stored + 1;
  }
  // The rounds read at least 1 + 2 + ... + 8 = 36 reports, which takes the next number from 1 to
  // 37 or more.
  EXPECT_GT(next, 30);
}

TEST_F(PreferencesTest, ADamagedFileIsSetAside) {
  Preferences::Close();
  // Garbage takes the place of the stored file. Opening must move it aside and start empty, and
  // the new file must then keep values as usual.
  Files::Write(Folder + "/preferences.db", std::string(5000, 'x'));
  Preferences::Open(Folder);
  EXPECT_FALSE(Preferences::Has("Int"));
  Preferences::SetInt("Int", 5);
  Preferences::Open(Folder);
  EXPECT_EQ(Preferences::GetInt("Int"), 5);
  EXPECT_TRUE(std::filesystem::exists(Folder + "/preferences.db.damaged"));
}
