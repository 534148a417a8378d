#pragma once

namespace engine::Random {

int Int(int from, int below);  // returns `from` if the range is empty
double Real(double from = 0, double to = 1);
void Seed(uint64_t seed);
void Script(std::vector<double> fractions);  // the next numbers fall at these fractions of their ranges

}  // namespace engine::Random
