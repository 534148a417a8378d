#pragma once

// How full a bar is. Of a whole of 0 there is no share.
inline float ShareOf(double part, double whole) { return whole == 0 ? 0 : static_cast<float>(part / whole); }

// How often a part fits into a whole. One of 0 never does.
inline int TimesIn(int whole, int part) { return part == 0 ? 0 : whole / part; }
