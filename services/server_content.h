#pragma once

#include "services/game_server.h"

// What the operators have put on the game server: the files of content/server, as they are at a given time (UTC).
namespace engine::ServerContent {

Json Read(const std::string& file);

// A row in the player's language: in German, "title_de" replaces "title".
Json InPlayersLanguage(Json row);

// Rows with "RepeatDays" get the dates of their earliest turn that has not ended. A chart that lists charts gets the
// "updateDate" of each. A "_Debug" chart without a file of its own is the same as the plain one.
Json Chart(const std::string& name, DateTime now);

// The posts that have been sent. A post with "repeatDays" is sent again after that many days; only the latest copy
// exists.
Json Posts(PostKind kind, DateTime now);

}  // namespace engine::ServerContent
