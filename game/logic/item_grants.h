#pragma once

#include "game/data/items/item.h"

// Tickets have come in the place of a drawn manager, and no window tells of them.
inline const Static<Event<Item>> OnAlternateRewardGranted;
