#pragma once

#include "game/app/scenes/scene_transition_decorator.h"
#include "game/foundation/singleton.h"

// What else happens on the way, in this order. The answer of a change comes at its end.
struct SceneLoadOptions {
  Action OnSceneProcessingStarted = {};  // before anything is covered
  Action OnLoaderSceneReady = {};        // the screen is covered
  Action OnSourceSceneUnloaded = {};
  Action OnDestinationSceneLoaded = {};
  std::optional<std::vector<std::string>> OverridingDecoratorKeys = {};
};

// The one way to change scenes. A change that is not possible now, for a scene is loaded already or on its way, is
// refused with a word in the log; one that fails raises OnSceneOperationFailed. Both answer false.
class SceneLoader : public Singleton<SceneLoader> {
 public:
  Event<> OnSceneOperationFailed;

  static Answer<bool> Load(const std::string& scene, const SceneLoadOptions& options = {});
  static Answer<bool> Unload(const std::string& scene, const SceneLoadOptions& options = {});
  static Answer<bool> Reload(const std::string& scene, const SceneLoadOptions& options = {});
  static Answer<bool> Transition(const std::string& from, const std::string& to, const SceneLoadOptions& options = {});
  static bool IsSceneLoading() { return !Instance()->_processingScenes.empty(); }

  // Asks the player when much is to be downloaded; false when the player would rather not, or it failed.
  static Answer<bool> DownloadWithConfirm(std::vector<std::string> keys, bool canCancel);

 private:
  Answer<bool> Begin(const SceneTransitionDefinition& change, const SceneLoadOptions& options);
  bool IsPossible(const SceneTransitionDefinition& change) const;
  Task<> Process(SceneTransitionDefinition change, SceneLoadOptions options, Answer<bool> done);
  Task<> Change(SceneTransitionDefinition change, SceneLoadOptions options);

  std::set<std::string> _processingScenes;
};
