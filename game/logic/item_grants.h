#pragma once

#include "game/data/items/item.h"

// What the player would get for these items now: what the player already has for good is replaced with something else.
// Of two equal hats, the first may still be new. To show a present, call this before granting it.
std::vector<Item> WorthOf(const std::vector<Item>& items);

// Grants the items one after the other, and returns what the player got, to be shown.
std::vector<Item> GrantItems(const std::vector<Item>& items, ItemChangeReason reason);

// Raised when tickets were granted instead of a drawn manager, because no window has shown them.
inline const Static<Event<Item>> OnAlternateRewardGranted;
