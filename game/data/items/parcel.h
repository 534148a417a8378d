#pragma once

#include "game/data/items/item.h"

// Each parcel gives way to what it holds. A parcel in it stays closed.
std::vector<Item> OpenParcels(const std::vector<Item>& items);
