#pragma once

#include "services/game_server.h"

// What the operators have put on the game server: the files of content/server, as they read at a moment (UTC).
namespace engine::ServerContent {

Json Read(const std::string& file);

// A row as the player reads it: in German, "title_de" takes the place of "title".
Json InPlayersLanguage(Json row);

// Rows with "RepeatDays" have the dates of their earliest turn that has not ended. A chart of charts has the
// "updateDate" of each. A "_Debug" chart without a file of its own is the same as the plain one.
Json Chart(const std::string& name, DateTime now);

// The posts that have been sent. One with "repeatDays" is sent anew that often; only its latest copy is there.
Json Posts(PostKind kind, DateTime now);

}  // namespace engine::ServerContent
