#pragma once

// A prop that a mouse needs for one of its animations. It appears below this object.
class AnimationObjectDefinition : public Component {
 public:
  std::string Id;              // of the animation: "Lazy_2", "Angry_0", "Tumble"
  std::string Asset;           // the address of its template
  bool SpawnManually = false;  // held back until InvokeManualSpawnRequests
};

// Creates and removes the props that are defined below it.
class MouseAnimationObjectSpawner : public Component {
 public:
  using OnSpawn = std::function<void(SceneObject&)>;

  std::vector<AnimationObjectDefinition*> GetDefinitions(const std::string& id) const;
  void SpawnIfNeeded(const std::string& id, const OnSpawn& onSpawn = {}, SceneObject* parent = nullptr);
  void InvokeManualSpawnRequests(const std::string& id);  // creates the props that were held back
  void DestroyManualSpawnInstances(const std::string& id);
  void ClearManualSpawnInstances();  // all, including those held back

 private:
  void Spawn(const std::string& id, const std::string& asset, SceneObject* parent, const OnSpawn& onSpawn);

  std::map<std::string, std::vector<Action>> _heldBack;
  std::map<std::string, std::vector<Ref<SceneObject>>> _props;
};
