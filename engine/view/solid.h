#pragma once

namespace engine {

ENUM(SolidForm, Box, Ball, Cylinder, Cone)

// A coloured part of a model.
struct Solid : Visual {
  SolidForm Form = SolidForm::Box;
  Mesh Shape;  // in place of the form: one made of solids
  vec3 Size{1};
  float Round = 0.12f, Top = 1, Glow = 0;
};

// Lights a scene, one for each.
struct Light : Component {
  vec3 ToSun{0, 1, 0}, LampAt{0};
  Rgba Sun, Sky, Bounce, Lamp, Fog, Top, Bottom;
  float LampPower = 1, LampRadius = 0, FogFrom = 0, FogTo = 0;
};

}  // namespace engine
