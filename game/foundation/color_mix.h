#pragma once

// The colour between the two: `from` for a share of 0, `to` for 1.
inline Rgba MixColors(const Rgba& from, const Rgba& to, float share) {
  return {std::lerp(from.R, to.R, share), std::lerp(from.G, to.G, share), std::lerp(from.B, to.B, share),
          std::lerp(from.A, to.A, share)};
}
