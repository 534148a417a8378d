#pragma once

namespace engine {

struct ObjectTree;  // a read object file or a part of it

// A scene object with everything below it, ready to be copied.
struct Template : AssetHandle<ObjectTree> {
  using AssetHandle::AssetHandle;
  // `prepare` is called with the complete object before any hook runs.
  SceneObject& Spawn(SceneObject* parent = {}, const std::function<void(SceneObject&)>& prepare = {}) const;
  SceneObject& Spawn(vec3 position, quat rotation, SceneObject* parent = {}) const;
};

// For Assets: empty if there is no such file; throws if it has a mistake.
Template ReadTemplate(const std::string& address);

}  // namespace engine
