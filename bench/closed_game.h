#pragma once

#include "tests/test_game.h"

// Hands a player's folders on to a new process.
namespace ClosedGame {

// Closes the game as a player would. Returns where its folders are, and when the player comes back.
inline std::string Close(TestGame& game, TimeSpan away) {
  Program::OnPaused.Raise(true);
  game.RunSeconds(1);
  Json closed{{"Folder", Files::Folder()}, {"Server", GameServer::Folder()}, {"Ticks", (Clock::UtcNow() + away).Ticks}};
  Program::End();
  return closed.dump();
}

// Up to its first frame.
inline void Start(const std::string& closedGame) {
  auto closed = Json::parse(closedGame);
  GameServer::SetFolder(closed.at("Server").get<std::string>());
  Program::Start(CONTENT_FOLDER, closed.at("Folder"));
  Clock::Set({closed.at("Ticks").get<int64_t>(), DateTime::Utc}, TimeSpan(0));
}

}  // namespace ClosedGame
