#pragma once

#include "services/game_server_store.h"

// The other players are not real: the game server plays those of content/server/players.json. Nobody can sign in as one
// of them.
namespace engine::Neighbours {

// Each mentor has a row with the number of players taught. Every player who registers a mentor raises that number by 1.
inline constexpr auto MentoringTable = "MentoringData", ApprenticeColumn = "rg_as_mt_cnt";
inline constexpr auto UserTable = "UserData";

// Moves them in, once for each server folder, and brings them up to this moment: they have signed in today, and their
// counts have grown with every day.
void LiveUntil(GameServerStore& store, DateTime now);

// Notes a player's sign-in. The first one of each day brings an apprentice to every player who has ever registered a
// mentor.
void Greet(GameServerStore& store, const std::string& inDate, DateTime now);
std::string LastLogin(GameServerStore& store, const std::string& inDate);  // of any player

}  // namespace engine::Neighbours
