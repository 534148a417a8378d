#pragma once

// Chance for what is only seen. It leaves the game's own draws alone.
namespace Whim {
double Between(double from, double to);
inline bool Happens(double probability) { return Between(0, 1) < probability; }
}  // namespace Whim
