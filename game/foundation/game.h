#pragma once

// The game's common header: precompiled, it stands before every source of game, tests and bench.

#include "engine/engine.h"

using namespace engine;
