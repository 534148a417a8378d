#pragma once

namespace engine {

// The body of an object for picking.
struct TouchBox : Component {
  vec3 Center{0}, Size{1};
  static SceneObject* Pick(const Ray& ray, const Names& layers = {});  // the nearest one that the ray meets

  void Enabled() override;
  void Disabled() override;
};

}  // namespace engine
