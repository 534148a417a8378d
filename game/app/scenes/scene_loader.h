#pragma once

#include "game/app/scenes/scene_util.h"
#include "game/foundation/singleton.h"

class SceneTransitionDecoratorLoader;

// Callbacks in the course of a change, in this order. The change's answer comes at its end.
struct SceneLoadOptions {
  Action OnSceneProcessingStarted = {};  // nothing is left to fetch: the change will take place
  Action OnLoaderSceneReady = {};        // the screen is covered
  Action OnSourceSceneUnloaded = {};
  Action OnDestinationSceneLoaded = {};
  Action OnSceneProcessingEnded = {};  // the cover is gone
  // Called instead of all of these, and of OnSceneOperationFailed: the old scene is still there, unchanged.
  Action OnDownloadFailed = {};
  bool SetDestinationSceneActive = false;
  std::vector<std::string> OverridingDecoratorKeys = {};
};

// All scene changes go through here. A change is refused, with an error in the log, if a scene is already loaded or
// being processed. One that fails raises OnSceneOperationFailed. Both return false.
class SceneLoader : public Singleton<SceneLoader> {
 public:
  Event<> OnSceneOperationFailed;

  static Answer<bool> Load(const std::string& scene, const SceneLoadOptions& options = {});
  static Answer<bool> Unload(const std::string& scene, const SceneLoadOptions& options = {});
  static Answer<bool> Reload(const std::string& scene, const SceneLoadOptions& options = {});
  static Answer<bool> Transition(const std::string& from, const std::string& to, const SceneLoadOptions& options = {});

  static bool IsSceneLoading() { return !Instance()->_processingScenes.empty(); }
  static void ClearSceneLoadOps() { Instance()->_sceneLoadOps.clear(); }  // forgets the scenes that it has loaded

 private:
  // Checks, which log what they refuse.
  bool IsAvailable(const std::string& scene) const;
  bool IsLoadable(const std::string& scene) const;
  bool IsUnloadable(const std::string& scene) const;

  // The steps of a request.
  Answer<bool> Begin(const SceneTransitionDefinition& change, const SceneLoadOptions& options);
  Task<> Process(SceneTransitionDefinition change, SceneLoadOptions options, Answer<bool> done);
  Task<Ref<SceneTransitionDecoratorLoader>> CreateDecoratorLoader(SceneTransitionDefinition change);
  Task<bool> CoverAndFetch(Ref<SceneTransitionDecoratorLoader> loader, SceneTransitionDefinition change,
                           SceneLoadOptions options);
  Task<> Swap(SceneTransitionDefinition change, SceneLoadOptions options);
  Task<> UnloadScene(std::string scene);
  Task<> LoadScene(std::string scene);

  std::set<std::string> _processingScenes;
  std::map<std::string, SceneLoadOperation> _sceneLoadOps;
  std::optional<Answer<>> _hostLoad;
};

// Part of the scene "SceneLoader", which holds the covers for scene changes. The first request loads it, and it stays.
class SceneLoaderHost : public Component {
 public:
  Template DecoratorLoader;  // each request gets a copy
};
