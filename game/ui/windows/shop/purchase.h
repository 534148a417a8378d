#pragma once

#include "game/logic/shop_logic.h"

// Buys a product as each button of the shop does: asks about a price in the game's own money, or tells what lacks. The
// store asks by itself. The question has the product's name, unless there is a better one.
Answer<BuyProductResult> Purchase(int shopIndex, BuyOptions options = {}, std::string name = {});
