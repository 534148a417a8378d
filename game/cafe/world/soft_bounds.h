#pragma once

// A range that fingers may push to its hard ends. When they let go, the value springs back by the padding.
struct SoftBounds {
  vec2 Hard{0};  // minimum and maximum
  float Padding = 0;

  float SoftMin() const { return Hard.x + Padding; }
  float SoftMax() const { return Hard.y - Padding; }
  float Clamp(float value) const { return std::clamp(value, Hard.x, Hard.y); }

  // The soft end that the value has reached, if any.
  std::optional<float> ReachedEnd(float value) const {
    if (value <= SoftMin()) return SoftMin();
    if (value >= SoftMax()) return SoftMax();
    return std::nullopt;
  }
};

// The share of the remaining distance that is covered in this frame.
inline float DampedStep(float damping) { return std::clamp(Clock::RealDelta() * damping, 0.f, 1.f); }
