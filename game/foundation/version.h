#pragma once

// Of this game. Saves note it, and the server tells players of an older one to update (content/server/version.json).
inline const std::string GameVersion = "1.7.0";
