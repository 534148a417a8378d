/*
 * Draws numbers from a Mersenne Twister, or from a queue of scripted fractions until it runs out.
 * Int and Real each scale one fraction, except that Int draws none for an empty range.
 */
#include <random>

namespace engine::Random {
namespace {
std::mt19937_64 s_source{std::random_device{}()};
std::deque<double> s_script;

double Fraction() {
  // Keeps 53 bits, the precision of a double, so the result is at least 0 and below 1.
  if (s_script.empty()) return static_cast<double>(s_source() >> 11) * 0x1.0p-53;
  double next = s_script.front();
  s_script.pop_front();
  return next;
}
}  // namespace

int Int(int from, int below) {
  if (below <= from) return from;
  // The span of two ints may not fit in an int. The clamp keeps a scripted 1 in range: Int(1, 7)
  // then gives 6, not 7.
  int64_t span = int64_t{below} - from;
  return static_cast<int>(from + std::clamp(static_cast<int64_t>(Fraction() * span), int64_t{0}, span - 1));
}

double Real(double from, double to) { return from + (to - from) * Fraction(); }
void Seed(uint64_t seed) {
  s_source.seed(seed);
  s_script.clear();
}
void Script(std::vector<double> fractions) { s_script.assign(fractions.begin(), fractions.end()); }

}  // namespace engine::Random
