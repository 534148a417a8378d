/*
 * Sorts scenes into built-in ones and those from the asset store, and loads both kinds through one
 * operation. A name becomes a store key in ConvertToAssetSceneKey, which prefers a label to an
 * address. SceneLoadOperation makes that choice in its constructor and starts a routine that waits
 * for activation before it loads.
 */
#include "game/app/scenes/scene_util.h"

#include "game/app/scenes/scene_name.h"

AssetKeys SceneTransitionDefinition::AssetKeys() const {
  // An empty destination, as in a plain unload, is not an asset scene either and yields no keys.
  if (!SceneUtil::IsAssetScene(DestinationSceneName)) return {};
  return {SceneUtil::ConvertToAssetSceneKey(DestinationSceneName)};
}

namespace AssetScene {
namespace {

constexpr std::string_view Folder = "Scene/";

// Cafes and seasons have numbers: "Cafe3".
bool IsNumbered(std::string_view sceneName, std::string_view kind) {
  // "Cafe3" passes with kind "Cafe". "Cafe" fails for want of a number, and "Cafe3b" because
  // something other than digits follows.
  constexpr std::string_view digits = "0123456789";
  return sceneName.size() > kind.size() && sceneName.starts_with(kind) &&
         sceneName.find_first_not_of(digits, kind.size()) == sceneName.npos;
}

}  // namespace

bool Contains(const std::string& sceneName) {
  using namespace SceneName;
  // A new asset scene must be entered here, or ConvertToAssetSceneKey throws for it. Boot and
  // Splash are absent.
  return IsNumbered(sceneName, Cafe) || IsNumbered(sceneName, SeasonalEvent) ||
         std::ranges::count(std::array{Gacha, Main, OpeningVideo, Roastery, SceneName::SceneLoader, UI, WorldMap},
                            sceneName);
}
bool ContainsAddress(const std::string& sceneAddress) {
  return sceneAddress.starts_with(Folder) && Contains(sceneAddress.substr(Folder.size()));
}
bool ContainsLabel(const std::string& sceneLabel) {
  // Cafes 0 and 1 are left out and thus fall back to their address.
  return IsNumbered(sceneLabel, SceneName::Cafe) && sceneLabel != SceneName::GetCafe(0) &&
         sceneLabel != SceneName::GetCafe(1);
}

std::string GetAddress(const std::string& sceneName) { return std::string(Folder) + sceneName; }

}  // namespace AssetScene

namespace {

// A scene without a key is built in.
Task<> LoadWhenActivated(std::string name, std::optional<std::string> key, bool isAdditional, Answer<> activation) {
  // The load itself starts after this point, so an operation that is held back has not yet
  // requested anything.
  co_await activation;
  co_await (key ? AssetStore::LoadScene(*key, isAdditional) : Scenes::Load(name, isAdditional));
}

}  // namespace

SceneLoadOperation::SceneLoadOperation(std::string sceneName, bool isAdditional, bool allowSceneActivation)
    : SceneName(std::move(sceneName)) {
  std::optional<std::string> key;
  // Built-in scenes must be sorted out first, because the conversion throws for names it does not
  // know. Such a name fails here in the constructor, not through Done.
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
  // "Cafe2" is returned unchanged as a label, while "Cafe1" becomes the address "Scene/Cafe1".
  if (auto label = AssetScene::GetLabel(sceneName); AssetScene::ContainsLabel(label)) return label;
  if (auto address = AssetScene::GetAddress(sceneName); AssetScene::ContainsAddress(address)) return address;
  throw std::invalid_argument(fmt::format("AssetStore scene({}) is not defined as label nor address.", sceneName));
}

// Drops folders and the extension: "a/b/Main.scene" gives "Main".
std::string ParseSceneName(const std::string& assetPath) { return std::filesystem::path(assetPath).stem(); }

SceneLoadOperation LoadSceneAsync(const std::string& sceneName, bool isAdditional, bool allowSceneActivation) {
  return {sceneName, isAdditional, allowSceneActivation};
}

Answer<> UnloadSceneAsync(const SceneLoadOperation& loadOp) { return Scenes::Unload(loadOp.SceneName); }

bool IsSceneLoaded(const std::string& sceneName) {
  auto scene = Scenes::Get(sceneName);
  // False for a scene that cannot be found as well as for one that is still loading.
  return scene && scene->IsLoaded();
}

}  // namespace SceneUtil
