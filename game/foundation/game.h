#pragma once

// The game's common header: precompiled, and included in every source of game, tests and bench.

#include "engine/engine.h"
#include "game/localization/localize_params.h"

using namespace engine;

#include "game/foundation/big_number.h"
