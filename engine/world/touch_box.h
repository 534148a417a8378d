#pragma once

namespace engine {

// The box in which an object can be touched.
struct TouchBox : Component {
  vec3 Center{0}, Size{1};
  static SceneObject* Pick(const Ray& ray, const Names& layers = {});  // the nearest object that the ray hits

  void Enabled() override;
  void Disabled() override;
};

}  // namespace engine
