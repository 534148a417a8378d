#pragma once

#include "game/data/items/item.h"

// What comes when an item is granted now: something in the place of what the player has for good. Who tells of a
// present asks before it is granted.
Item WorthOf(const Item& item);

// One after the other. To show: what has come.
std::vector<Item> GrantItems(const std::vector<Item>& items, ItemChangeReason reason);

// Tickets have come in the place of a drawn manager, and no window tells of them.
inline const Static<Event<Item>> OnAlternateRewardGranted;
