#pragma once

// How full a bar is. Of a whole of 0 there is no share.
inline float ShareOf(double part, double whole) { return whole == 0 ? 0 : static_cast<float>(part / whole); }
