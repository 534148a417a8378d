#pragma once

#include "game/logic/shop_logic.h"

// Buys a product, as every button in the shop does. It asks the player to confirm a price in the game's own currencies,
// or says what is missing; the store asks about real money itself. `name` replaces the product's name in the question.
Answer<BuyProductResult> Purchase(int shopIndex, BuyOptions options = {}, std::string name = {});
