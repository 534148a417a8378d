#pragma once

#include "engine/assets/asset_store.h"

struct SceneTransitionDefinition {
  std::string SourceSceneName, DestinationSceneName;  // empty: nothing to leave, nothing to enter

  engine::AssetKeys AssetKeys() const;  // of the destination
};

// The scenes that come from the asset store. From the third cafe on they are asked for by label, so that all that
// belongs to a cafe comes along.
namespace AssetScene {

bool Contains(const std::string& sceneName);
bool ContainsAddress(const std::string& sceneAddress);
bool ContainsLabel(const std::string& sceneLabel);
std::string GetAddress(const std::string& sceneName);
inline std::string GetLabel(const std::string& sceneName) { return sceneName; }

}  // namespace AssetScene

// A scene on its way in, whether it is built in or comes from the asset store.
class SceneLoadOperation {
 public:
  std::string SceneName;
  Answer<> Done;  // fails with the load

  SceneLoadOperation(std::string sceneName, bool isAdditional, bool allowSceneActivation);
  void ActivateScene();  // lets a load go on that was held back
  Scene* GetScene() const { return Scenes::Get(SceneName); }
  bool IsSceneLoaded() const;

 private:
  Answer<> _activation;
};

namespace SceneUtil {

// The two kinds of scenes.
bool IsBuiltInScene(const std::string& sceneName);
inline bool IsAssetScene(const std::string& sceneName) { return AssetScene::Contains(sceneName); }
std::string ConvertToAssetSceneKey(const std::string& sceneName);  // throws for a name that is not listed
std::string ParseSceneName(const std::string& assetPath);

// Loading. The game goes through SceneLoader.
SceneLoadOperation LoadSceneAsync(const std::string& sceneName, bool isAdditional, bool allowSceneActivation = true);
Answer<> UnloadSceneAsync(const SceneLoadOperation& loadOp);
bool IsSceneLoaded(const std::string& sceneName);

}  // namespace SceneUtil
