#pragma once

#include "game/data/items/item.h"

// What comes when items are granted now: something else in place of what the player has for good. Of two equal hats the
// first may still be new. To show a present, ask before it is granted.
std::vector<Item> WorthOf(const std::vector<Item>& items);

// One after the other. To show: what has come.
std::vector<Item> GrantItems(const std::vector<Item>& items, ItemChangeReason reason);

// Tickets have come in the place of a drawn manager, and no window tells of them.
inline const Static<Event<Item>> OnAlternateRewardGranted;
