#pragma once

#include "game/data/items/item.h"

// Replaces each item pack with its contents. A pack inside another one stays closed.
std::vector<Item> OpenParcels(const std::vector<Item>& items);
