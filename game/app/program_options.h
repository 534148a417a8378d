#pragma once

#include "engine/view/window.h"

#include "game/app/release_settings.h"

// The options of the command line. Help explains them.
struct ProgramOptions {
  // An error in the command line.
  struct Mistake : std::runtime_error {
    using runtime_error::runtime_error;
  };

  // What is played.
  std::optional<TargetServer> Target;
  std::string Scene;
  std::string Content;
  std::string Home;
  std::string Server;

  // Who plays, and for how long.
  bool IsWatching = false;
  std::string Script;
  std::optional<uint64_t> Seed;
  double Seconds = 0;  // 0 means no end

  // What is shown.
  bool IsHeadless = false;
  double Speed = 0;  // 0 means as fast as possible
  PaintsWith Painter = PaintsWith::Best;
  std::string Screenshot;

  static ProgramOptions Read(const std::vector<std::string>& words);  // throws a Mistake
  static std::string Help();
  void Run() const;  // plays the game; throws an error with one line for the user if it cannot
};
