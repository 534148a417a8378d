#pragma once

namespace engine {

// Walkers walk on the solids at and below this object. A ground without an area is open to every walker.
struct Ground : Component {
  Names Area;
  static void Build();                                             // builds the mesh from all active grounds and links
  static std::optional<Names> AreaAt(vec3 point, float distance);  // of the nearest ground; none if it is farther
};

// A connection between two places on the ground, over which a script can lead walkers.
struct GroundLink : Component {
  Names Area;
  Ref<SceneObject> Start, End;
};

// A place on a walker's path.
struct PathCorner {
  vec3 Place{0};
  Names Area;            // of the ground up to there
  Ref<GroundLink> Link;  // that begins there
  float Rest = 0;        // the distance from there to the goal
};

}  // namespace engine
