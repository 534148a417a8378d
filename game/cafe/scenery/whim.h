#pragma once

// Random numbers for visual effects. They do not change the random numbers that the game's rules draw.
namespace Whim {
double Between(double from, double to);
inline bool Happens(double probability) { return Between(0, 1) < probability; }
}  // namespace Whim
