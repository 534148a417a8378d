#pragma once

#include "engine/assets/asset_store.h"

struct SceneTransitionDefinition {
  std::string SourceSceneName, DestinationSceneName;  // empty if there is nothing to leave or to enter

  engine::AssetKeys AssetKeys() const;  // of the destination
};

// Scenes from the asset store. From the third cafe on, they are requested by label, so that everything that belongs to
// the cafe is loaded, too.
namespace AssetScene {

bool Contains(const std::string& sceneName);
bool ContainsAddress(const std::string& sceneAddress);
bool ContainsLabel(const std::string& sceneLabel);
std::string GetAddress(const std::string& sceneName);
inline std::string GetLabel(const std::string& sceneName) { return sceneName; }

}  // namespace AssetScene

// A scene that is being loaded, whether it is built in or comes from the asset store.
class SceneLoadOperation {
 public:
  std::string SceneName;
  Answer<> Done;  // fails if the load fails

  SceneLoadOperation(std::string sceneName, bool isAdditional, bool allowSceneActivation);
  void ActivateScene();  // continues a load that was held back
  Scene* GetScene() const { return Scenes::Get(SceneName); }
  bool IsSceneLoaded() const;

 private:
  Answer<> _activation;
};

namespace SceneUtil {

// The two kinds of scenes.
bool IsBuiltInScene(const std::string& sceneName);
inline bool IsAssetScene(const std::string& sceneName) { return AssetScene::Contains(sceneName); }
std::string ConvertToAssetSceneKey(const std::string& sceneName);  // throws for an unknown name
std::string ParseSceneName(const std::string& assetPath);

// Loading. The game itself uses SceneLoader instead.
SceneLoadOperation LoadSceneAsync(const std::string& sceneName, bool isAdditional, bool allowSceneActivation = true);
Answer<> UnloadSceneAsync(const SceneLoadOperation& loadOp);
bool IsSceneLoaded(const std::string& sceneName);

}  // namespace SceneUtil
