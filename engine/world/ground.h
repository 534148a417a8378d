#pragma once

namespace engine {

// Solids at and below it are what walkers walk on. One without an area is open to every walker.
struct Ground : Component {
  Names Area;
  static void Build();                                             // the mesh, from all active grounds and links
  static std::optional<Names> AreaAt(vec3 point, float distance);  // of the nearest ground; none if it is farther
};

// A way from one place of the ground to another that a script may lead walkers over.
struct GroundLink : Component {
  Names Area;
  Ref<SceneObject> Start, End;
};

// A place on a walker's path.
struct PathCorner {
  vec3 Place{0};
  Names Area;            // of the ground up to there
  Ref<GroundLink> Link;  // that begins there
  float Rest = 0;        // from there to the goal
};

}  // namespace engine
