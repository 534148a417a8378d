#pragma once

// A range that fingers may push to its very ends, and that springs back by its padding when they let go.
struct SoftBounds {
  vec2 Hard{0};  // least and greatest
  float Padding = 0;

  float SoftMin() const { return Hard.x + Padding; }
  float SoftMax() const { return Hard.y - Padding; }
  float Clamp(float value) const { return std::clamp(value, Hard.x, Hard.y); }

  // The soft end that the value has reached, or none.
  std::optional<float> ReachedEnd(float value) const {
    if (value <= SoftMin()) return SoftMin();
    if (value >= SoftMax()) return SoftMax();
    return std::nullopt;
  }
};

// The part of the remaining way that is gone in this frame.
inline float DampedStep(float damping) { return std::clamp(Clock::RealDelta() * damping, 0.f, 1.f); }
