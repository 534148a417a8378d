#pragma once

namespace engine {

struct ObjectTree;  // a read object file or a part of it

// A scene object with all below it, ready to be copied.
struct Template : AssetHandle<ObjectTree> {
  using AssetHandle::AssetHandle;
  // `prepare` gets the whole object before any hook runs.
  SceneObject& Spawn(SceneObject* parent = {}, const std::function<void(SceneObject&)>& prepare = {}) const;
  SceneObject& Spawn(vec3 position, quat rotation, SceneObject* parent = {}) const;
};

Template ReadTemplate(const std::string& address);  // for Assets: empty if there is no such file; a wrong one throws

}  // namespace engine
