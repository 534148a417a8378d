#include "game/app/scenes/scene_util.h"

AssetKeys SceneTransitionDefinition::AssetKeys() const {
  if (!SceneUtil::IsAssetScene(DestinationSceneName)) return {};
  return {SceneUtil::ConvertToAssetSceneKey(DestinationSceneName)};
}

namespace AssetScene {

const std::vector<std::string>& All() {
  static const std::vector<std::string> names = {
      "Cafe0",        "Cafe1",    "Cafe2",       "Cafe3",          "Cafe4",          "Gacha", "Main",
      "OpeningVideo", "Roastery", "SceneLoader", "SeasonalEvent1", "SeasonalEvent2", "UI",    "WorldMap"};
  return names;
}

bool Contains(const std::string& sceneName) { return std::ranges::count(All(), sceneName) > 0; }
bool ContainsAddress(const std::string& sceneAddress) {
  return std::ranges::count(All(), sceneAddress, GetAddress) > 0;
}

bool ContainsLabel(const std::string& sceneLabel) {
  return sceneLabel == "Cafe2" || sceneLabel == "Cafe3" || sceneLabel == "Cafe4";
}

std::string GetAddress(const std::string& sceneName) { return "Scene/" + sceneName; }

}  // namespace AssetScene

namespace {

// Without a key it is built in.
Task<> LoadWhenActivated(std::string name, std::optional<std::string> key, bool isAdditional, Answer<> activation) {
  co_await activation;
  co_await (key ? AssetStore::LoadScene(*key, isAdditional) : Scenes::Load(name, isAdditional));
}

}  // namespace

SceneLoadOperation::SceneLoadOperation(std::string sceneName, bool isAdditional, bool allowSceneActivation)
    : SceneName(std::move(sceneName)) {
  std::optional<std::string> key;
  if (!SceneUtil::IsBuiltInScene(SceneName)) key = SceneUtil::ConvertToAssetSceneKey(SceneName);
  if (allowSceneActivation) _activation.Give();
  Done = Begin(LoadWhenActivated(SceneName, key, isAdditional, _activation));
}

void SceneLoadOperation::ActivateScene() {
  if (_activation.IsDone()) Log::Warning("Scene({}) is already activated.", SceneName);
  _activation.Give();
}

bool SceneLoadOperation::IsSceneLoaded() const { return SceneUtil::IsSceneLoaded(SceneName); }

namespace SceneUtil {

bool IsBuiltInScene(const std::string& sceneName) {
  return std::ranges::count(Scenes::All(), sceneName, &Scene::Name) > 0;
}

std::string ConvertToAssetSceneKey(const std::string& sceneName) {
  if (auto label = AssetScene::GetLabel(sceneName); AssetScene::ContainsLabel(label)) return label;
  if (auto address = AssetScene::GetAddress(sceneName); AssetScene::ContainsAddress(address)) return address;
  throw std::invalid_argument(fmt::format("AssetStore scene({}) is not defined as label nor address.", sceneName));
}

std::string ParseSceneName(const std::string& assetPath) { return std::filesystem::path(assetPath).stem(); }

SceneLoadOperation LoadSceneAsync(const std::string& sceneName, bool isAdditional, bool allowSceneActivation) {
  return {sceneName, isAdditional, allowSceneActivation};
}

Answer<> UnloadSceneAsync(const SceneLoadOperation& loadOp) { return Scenes::Unload(loadOp.SceneName); }

bool IsSceneLoaded(const std::string& sceneName) {
  auto scene = Scenes::Get(sceneName);
  return scene && scene->IsLoaded();
}

}  // namespace SceneUtil
