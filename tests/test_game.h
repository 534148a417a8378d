#pragma once

#include "services/faults.h"
#include "engine/core/lockstep.h"
#include "services/game_server.h"

#include "game/app/release_settings.h"

// The whole game without a window, on the real content, with a folder, a clock and random numbers of its own.
//
// To look at what a test plays, name a folder for the pictures of its shots, and perhaps a language to play it in:
//   PICTURES=/tmp/pictures PICTURES_LANGUAGE=German ./check 'Season*'
class TestGame {
 public:
  // These take effect at the next Boot.
  std::string Content = CONTENT_FOLDER;
  TargetServer Target = TargetServer::LIVE;
  std::string Scene;              // to open instead of the game
  std::string Player = "player";  // the device's folder; all devices share one server
  TimeSpan Zone{};                // of the device: its offset from UTC

  TestGame() : _folder(std::filesystem::temp_directory_path() / fmt::format("mugwell-{}", getpid())) {
    std::filesystem::remove_all(_folder);
    GameServer::SetFolder(_folder / "server");
  }
  ~TestGame() {
    Faults::Clear();
    Program::End();
    ReleaseSettings::SetTargetServer({});
    std::filesystem::remove_all(_folder);
  }

  // Starts the game, or restarts it after `away`. Preferences and the server's data are kept.
  void Boot(TimeSpan away = {}) {
    auto now = _hasBooted ? Clock::UtcNow() + away : DateTime::Of(2026, 3, 2, 9, 0, 0, DateTime::Utc);
    if (std::exchange(_hasBooted, true)) Program::End();
    ReleaseSettings::SetTargetServer(Target);
    Program::Start(Content, _folder / Player, Scene);
    if (auto language = PicturesLanguage()) Localization::SetLanguage(language);
    Clock::Set(now, Zone);
    Random::Seed(1);
    RunSeconds(1);
  }
  void Run(double minutes) { RunSeconds(minutes * 60); }
  void RunSeconds(double seconds, double frame = 1.0 / 30) {
    for (auto frames = std::max(1L, std::lround(seconds / frame)); frames > 0; frames--) Program::Step(frame);
  }

  // Presses like a finger: if something covers the element, the test fails.
  void Press(const std::string& path) {
    PlayScript::Press(path);
    RunSeconds(AnswerSeconds);
  }
  // Taps where only the title and stories react.
  static void TouchAnywhere() { PlayScript::Touch({270, 500}); }
  // The back key of the phone.
  void PressBack() {
    Input::FeedKey("Escape");
    RunSeconds(AnswerSeconds);
  }

  // Expects an English text. In another language, only pictures are taken.
  void Expect(const std::string& path, const std::string& text) {
    if (!PicturesLanguage()) PlayScript::Expect(path, text);
  }
  bool IsShown(const std::string& path) { return PlayScript::Find(path); }

  // Lets the windows come to rest, and takes a picture such as "shop.en.png" if pictures are asked for.
  void Shot(const std::string& name) {
    RunSeconds(RestSeconds);
    if (auto folder = std::getenv("PICTURES"))
      PlayScript::Shot(fmt::format("{}/{}.{}.png", folder, name, Localization::LanguageCode()));
  }

 private:
  static constexpr double AnswerSeconds = 0.1;
  static constexpr double RestSeconds = 0.7;

  static const char* PicturesLanguage() { return std::getenv("PICTURES_LANGUAGE"); }

  Lockstep _sameEveryTime;
  std::filesystem::path _folder;
  bool _hasBooted = false;
};
