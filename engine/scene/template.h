#pragma once

namespace engine {

struct ObjectTree;  // a read object file or a part of it

// A scene object with all below it, ready to be copied.
struct Template : AssetHandle<ObjectTree> {
  using AssetHandle::AssetHandle;
  SceneObject& Spawn(SceneObject* parent = {}) const;
  SceneObject& Spawn(vec3 position, quat rotation, SceneObject* parent = {}) const;
};

}  // namespace engine
