#pragma once

namespace engine {

// How the weather and the time of day change a scene's light. The default values change nothing.
struct AtmosphereValues {
  Rgba Tint;       // multiplies all parts
  Rgba SpotColor;  // multiplies soft spots: shadows, puddles, pools of light

  // Light from the sides. The more transparent it is, the more the light's Sky and Bounce meet there.
  Rgba Equator{0, 0, 0, 0};

  // The middle of the background. The more transparent it is, the more the light's Top and Bottom meet there.
  Rgba Middle{0, 0, 0, 0};
  vec2 MiddleMix{1, 1};  // values above 1 make it reach further up, and further down

  // The fog and the background are multiplied by the first and brightened by the second.
  Rgba FarMult, FarAdd{0, 0, 0, 1};

  // Frost covers surfaces that face upwards. It fades in as the normal's y goes from x to y, and the position's z from
  // z to w.
  float Frost = 0;
  vec4 FrostReach{0};

  // Multiplies parts by a colour that depends on their position between these bounds: low near, low far, high near,
  // high far; or none.
  std::vector<Rgba> Gradient;
  float MinZ = -80, MaxZ = 80, MinY = -10, MaxY = 50;

  bool operator==(const AtmosphereValues&) const = default;
};

// Belongs on the same object as the Light.
struct Atmosphere : Component, AtmosphereValues {};

}  // namespace engine
