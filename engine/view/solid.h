#pragma once

namespace engine {

// A coloured part of a model: a box, ball, cylinder or cone.
struct Solid : Visual {
  Mesh Shape;
  vec3 Size{1};
  float Round = 0.12f, Top = 1, Glow = 0;
};

// Lights a scene, one for each.
struct Light : Component {
  vec3 ToSun{0, 1, 0}, LampAt{0};
  Rgba Sun, Sky, Bounce, Lamp, Fog, Top, Bottom;
  float LampRadius = 0, FogFrom = 0, FogTo = 0;
};

}  // namespace engine
