#pragma once

#include "game/data/data_container.h"

// The documents of the tables by name, for tests that need no running game.
using Documents = std::map<std::string, std::string>;

Documents RealTables();   // those of the game
Documents EmptyTables();  // the same tables without rows

void LoadTables(const Documents& documents, DataContainer& into = *DataContainer::Instance());
