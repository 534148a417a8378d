#pragma once

#include "game/data/items/item.h"

class DataContainer;

// Tickets only exist in these lengths: hours of income, minutes of a wait.
inline constexpr std::array CoinTicketHours{1, 3, 6, 12};
inline constexpr std::array TimeSkipTicketMinutes{1, 10, 30, 60, 720};

// False if this version's tables do not have the item: a gift from a newer version, or a mistyped one.
bool IsKnown(const Item& item);
bool IsKnown(const Item& item, const DataContainer& tables);
