#pragma once

#include "game/data/data_container.h"

// The tables with the game's balance. Tests read numbers from here, so that they still pass when designers change them.
// Each start loads the tables again: copy what you need after a restart.
inline DataContainer* Tables() { return DataContainer::Instance(); }
