#pragma once

// How the program was called.
struct ProgramOptions {
  bool IsHeadless = false, IsWatching = false;  // of a simulated player
  std::string Scene;                            // to open instead of the game
  std::string Home, Server;                     // the player's folder; the game server's, by default inside it
  double Seconds = 0;                           // of game time, then it ends; 0 is no end
  double Speed = 0;                             // headless: game seconds in a real one; 0 is as fast as it goes
  std::optional<uint64_t> Seed;
  std::string Screenshot, Script;

  static ProgramOptions Read(const std::vector<std::string>& arguments);  // what it does not know throws
  static std::string Help();
  void Run() const;  // plays the game
};
