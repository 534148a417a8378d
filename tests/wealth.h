#pragma once

#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/simulated_player.h"

// What the player has and earns, as plain numbers.

inline int Cash() { return Saved::Resources()->Cash; }
inline int Gems() { return Saved::Resources()->Gem(); }

// The current cafe's income per second.
inline double CoinIncome() { return SimulatedPlayer::Number(GameLogic::Cafe().YieldPerSecond(ItemType::Coin)); }
inline double CheeseIncome() { return SimulatedPlayer::Number(GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin)); }
