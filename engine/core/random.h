#pragma once

namespace engine::Random {

int Int(int from, int below);  // `from` where the range is empty
double Real(double from = 0, double to = 1);
void Seed(uint64_t seed);
void Script(std::vector<double> fractions);  // the next draws fall at these fractions of their ranges

}  // namespace engine::Random
