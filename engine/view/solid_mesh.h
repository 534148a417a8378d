#pragma once

namespace engine {

// The triangles of a solid, around its middle. Seen from outside, their corners run anticlockwise.
struct SolidMesh {
  struct Corner {
    vec3 Place, Normal;
    float Alpha = 1;  // of soft spots
  };
  std::vector<Corner> Corners;
  std::vector<int> Triangles;
};

struct SolidShape {
  SolidForm Form = SolidForm::Box;
  vec3 Size{1};
  float Round = 0, Top = 1;

  bool operator==(const SolidShape&) const = default;
  bool IsSpot() const { return Form == SolidForm::Cylinder && Size.y == 0; }
  // As detailed as needed when a metre is this many pixels long.
  const SolidMesh& Mesh(float pixelsPerMetre) const;
  // Its bounding box after `matrix`.
  std::pair<vec3, vec3> Bounds(const glm::mat4& matrix) const;
};

}  // namespace engine
