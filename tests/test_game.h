#pragma once

#include "services/game_server.h"

// The whole game without a window, on the real content, with a folder, a clock and random numbers of its own.
class TestGame {
 public:
  std::string Content = CONTENT_FOLDER;

  TestGame() : _folder(std::filesystem::temp_directory_path() / fmt::format("mugwell-{}", getpid())) {
    std::filesystem::remove_all(_folder);
    GameServer::SetFolder(_folder / "server");
  }
  ~TestGame() {
    Program::End();
    std::filesystem::remove_all(_folder);
  }

  // Starts the game. Again: it was closed for that long; preferences and the server's rows are still there.
  void Boot(TimeSpan away = {}) {
    auto now = _hasBooted ? Clock::UtcNow() + away : DateTime::Of(2026, 3, 2, 9, 0, 0, DateTime::Utc);
    if (std::exchange(_hasBooted, true)) Program::End();
    Program::Start(Content, _folder / "player");
    Clock::Set(now, TimeSpan(0));
    Random::Seed(1);
    RunSeconds(1);
  }
  void Run(double minutes) { RunSeconds(minutes * 60); }
  void RunSeconds(double seconds, double frame = 1.0 / 30) {
    for (auto frames = std::max(1L, std::lround(seconds / frame)); frames > 0; frames--) Program::Step(frame);
  }
  // As a finger would; what covers the element fails the test.
  void Press(const std::string& path) {
    PlayScript::Press(path);
    RunSeconds(0.1);
  }
  void Expect(const std::string& path, const std::string& text) { PlayScript::Expect(path, text); }
  bool IsShown(const std::string& path) { return PlayScript::Find(path); }

 private:
  std::filesystem::path _folder;
  bool _hasBooted = false;
};
