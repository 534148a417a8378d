/*
 * Gives a test a fresh folder with its own copy of the server content, a started program and a
 * fixed date. The folder is complete before the program starts, and the program ends before the
 * folder goes. Calling Start again switches to another player's folder while the server folder
 * stays.
 */
#pragma once

#include <gtest/gtest.h>

#include "services/faults.h"
#include "services/game_server.h"

// The stand-ins for online services, without a game. A test can change its copy of content/server and set the clock.
struct StandInTest : testing::Test {
  const std::string Folder = fmt::format("{}stand_ins_{}", testing::TempDir(), getpid());

  StandInTest() {
    std::filesystem::remove_all(Folder);
    std::filesystem::create_directories(Folder + "/content");
    std::filesystem::copy(CONTENT_FOLDER "/server", Folder + "/content/server",
                          std::filesystem::copy_options::recursive);
    // These are links, so a write through them would reach the real content.
    for (auto part : {"settings", "texts", "tables"})
      std::filesystem::create_directory_symlink(std::string(CONTENT_FOLDER "/") + part, Folder + "/content/" + part);
    GameServer::SetFolder(Folder + "/server");
    Start("player");
  }
  ~StandInTest() override {
    Faults::Clear();
    Program::End();
    std::filesystem::remove_all(Folder);
  }

  // Starts the program on the device of this player.
  void Start(const std::string& player) {
    // The first call has nothing to end; a later one ends the running program first.
    if (std::exchange(_isStarted, true)) Program::End();
    Program::Start(Folder + "/content", Folder + "/" + player);
    Clock::Set(DateTime::Of(2026, 3, 2, 9, 0, 0, DateTime::Utc), TimeSpan(0));
  }
  void Publish(const std::string& file, const Json& content) {
    Files::Write(Folder + "/content/server/" + file, content.dump());
  }
  static void Pass(TimeSpan span) { Clock::Set(Clock::UtcNow() + span, TimeSpan(0)); }
  static void Run(double seconds) {
    // One second takes 4 steps, 0.3 takes 2 and zero takes none.
    for (constexpr double frame = 0.25; seconds > 0; seconds -= frame) Program::Step(frame);
  }
  template <class T>
  static T Await(const Answer<T>& answer) {
    for (int frame = 0; frame < 400 && !answer.IsDone(); frame++) Program::Step(0.05);
    return answer.Get();
  }

 private:
  bool _isStarted = false;
};
