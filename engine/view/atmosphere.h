#pragma once

namespace engine {

// What the air and the hour do to a scene's light. As they are made, they change nothing.
struct AtmosphereValues {
  Rgba Tint;       // multiplies all parts
  Rgba SpotColor;  // multiplies soft spots: shadows, puddles, pools of light

  // Light from the sides. As far as it is clear, the light's Sky and Bounce meet there.
  Rgba Equator{0, 0, 0, 0};

  // The middle of the background. As far as it is clear, the light's Top and Bottom meet there.
  Rgba Middle{0, 0, 0, 0};
  vec2 MiddleMix{1, 1};  // above 1 it reaches further up, and further down

  // The fog and the background are multiplied by the one and brightened by the other.
  Rgba FarMult, FarAdd{0, 0, 0, 1};

  // Frost settles on what faces upwards. It sets in while the normal's y goes from x to y, and the place's z from z
  // to w.
  float Frost = 0;
  vec4 FrostReach{0};

  // Multiplies parts by where they stand between these bounds: low near, low far, high near, high far; or none.
  std::vector<Rgba> Gradient;
  float MinZ = -80, MaxZ = 80, MinY = -10, MaxY = 50;

  bool operator==(const AtmosphereValues&) const = default;
};

// It stands beside the Light.
struct Atmosphere : Component, AtmosphereValues {};

}  // namespace engine
