#pragma once

namespace engine {

// Solids at and below it are what walkers walk on.
struct Ground : Component {
  Names Area;
  static void Build();  // the mesh, from all active grounds
  static std::optional<Names> AreaAt(vec3 point, float distance);
};

// A way between two places of the ground that a script lets walkers cross.
struct GroundLink : Component {
  Names Area;
  Ref<SceneObject> Start, End;
};

}  // namespace engine
