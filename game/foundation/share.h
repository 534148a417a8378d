#pragma once

// How full a bar is. 0 if the whole is 0.
inline float ShareOf(double part, double whole) { return whole == 0 ? 0 : static_cast<float>(part / whole); }

// How many times a part fits into a whole. 0 for a part of 0.
inline int TimesIn(int whole, int part) { return part == 0 ? 0 : whole / part; }
