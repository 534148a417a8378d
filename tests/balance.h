#pragma once

#include "game/data/data_container.h"

// The numbers that designers change. Tests read them here, and so outlive a change of the balance. Each start reads the
// tables anew: keep a copy of what is needed beyond a restart.
inline DataContainer* Tables() { return DataContainer::Instance(); }
