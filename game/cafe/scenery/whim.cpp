/*
 * Draws from a generator of its own and scales the result to the range.
 */
#include "game/cafe/scenery/whim.h"

#include <random>

double Whim::Between(double from, double to) {
  static const Static<std::mt19937> s_dice;
  return std::lerp(from, to, std::generate_canonical<double, 32>(*s_dice));
}
