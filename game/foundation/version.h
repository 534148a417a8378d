#pragma once

// The version of the game. Saves record it, and the server asks players to update (content/server/version.json).
inline const std::string GameVersion = "1.7.0";
