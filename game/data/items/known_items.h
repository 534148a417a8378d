#pragma once

#include "game/data/items/item.h"

class DataContainer;

// Tickets come in some lengths only: hours of coins, minutes of a wait.
inline constexpr std::array CoinTicketHours{1, 3, 6, 12};
inline constexpr std::array TimeSkipTicketMinutes{1, 10, 30, 60, 720};

// False for a gift of a newer version, and for a mistyped one: the tables of this version do not have it.
bool IsKnown(const Item& item);
bool IsKnown(const Item& item, const DataContainer& tables);
