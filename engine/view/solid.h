#pragma once

namespace engine {

ENUM(SolidForm, Box, Ball, Cylinder, Cone)

// A coloured part of a model. A cylinder without a height is a soft spot, such as a shadow.
struct Solid : Visual {
  SolidForm Form = SolidForm::Box;
  Mesh Shape;  // in place of the form: one made of solids
  vec3 Size{1};
  float Round = 0.12f, Top = 1, Glow = 0;
};

// What a <mesh> consists of.
struct MeshPart {
  SolidForm Form = SolidForm::Box;
  vec3 At{0}, Size{1};
  quat Turn{1, 0, 0, 0};
  float Round = 0.12f, Top = 1, Glow = 0;
  Rgba Color;
};
struct MeshData : AssetData {
  std::vector<MeshPart> Parts;
};

// The light of a scene. Each scene has one.
struct Light : Component {
  vec3 ToSun{0, 1, 0}, LampAt{0};
  Rgba Sun, Sky, Bounce, Lamp, Fog, Top, Bottom;
  float LampPower = 1, LampRadius = 0, FogFrom = 0, FogTo = 0;

  static const std::vector<const Light*>& All();  // the enabled ones

  void Enabled() override;
  void Disabled() override;
};

}  // namespace engine
