/*
 * Loads, unloads, reloads and swaps scenes behind a cover, one routine for each request. The
 * public functions check the names, reserve them and return an answer at once, which Process gives
 * when all is over. Process spawns a cover, fetches what is needed, swaps the scenes and takes the
 * cover away. Callers take part through optional callbacks between the steps. Requests for
 * different scenes can run side by side, while a scene that is being processed is refused.
 */
#include "game/app/scenes/scene_loader.h"

#include "game/app/scenes/scene_name.h"
#include "game/app/scenes/scene_transition_decorator_loader.h"
#include "game/foundation/crash_log.h"

FIELDS(SceneLoaderHost, DecoratorLoader)

namespace {

// Callbacks are optional, so an empty one is skipped here and no step has to check for it.
void Tell(const Action& action) {
  if (action) Log::Guard("SceneLoader", action);
}

void Report(const SceneTransitionDefinition& change, const std::exception& error) {
  CrashLog::LogCrashReportException(
      fmt::format("[SceneLoader] {} -> {}: {}", change.SourceSceneName, change.DestinationSceneName, error.what()));
}

}  // namespace

Answer<bool> SceneLoader::Load(const std::string& scene, const SceneLoadOptions& options) {
  // An empty source means that nothing is unloaded; Unload leaves the destination empty in the
  // same way.
  return Instance()->IsLoadable(scene) ? Instance()->Begin({"", scene}, options) : Given(false);
}

Answer<bool> SceneLoader::Unload(const std::string& scene, const SceneLoadOptions& options) {
  return Instance()->IsUnloadable(scene) ? Instance()->Begin({scene, ""}, options) : Given(false);
}

Answer<bool> SceneLoader::Reload(const std::string& scene, const SceneLoadOptions& options) {
  // Source and destination are the same scene, so it only has to be loaded already. Swap unloads
  // it first and then loads it afresh.
  return Instance()->IsUnloadable(scene) ? Instance()->Begin({scene, scene}, options) : Given(false);
}

Answer<bool> SceneLoader::Transition(const std::string& from, const std::string& to, const SceneLoadOptions& options) {
  // If the source is refused, the destination is not checked, and only the first problem is
  // logged.
  bool isPossible = Instance()->IsUnloadable(from) && Instance()->IsLoadable(to);
  return isPossible ? Instance()->Begin({from, to}, options) : Given(false);
}

// ---- checks

bool SceneLoader::IsAvailable(const std::string& scene) const {
  if (!_processingScenes.contains(scene)) return true;
  Log::Error("Scene({}) is already being processed", scene);
  return false;
}

bool SceneLoader::IsLoadable(const std::string& scene) const {
  if (!IsAvailable(scene)) return false;
  if (!SceneUtil::IsSceneLoaded(scene)) return true;
  Log::Error("Scene({}) is already loaded", scene);
  return false;
}

bool SceneLoader::IsUnloadable(const std::string& scene) const {
  if (!IsAvailable(scene)) return false;
  if (SceneUtil::IsSceneLoaded(scene)) return true;
  Log::Error("Scene({}) is not loaded", scene);
  return false;
}

// ---- the steps of a request

Answer<bool> SceneLoader::Begin(const SceneTransitionDefinition& change, const SceneLoadOptions& options) {
  // The names are reserved before the routine starts, so a second request for one of them is
  // refused even in the same frame.
  for (auto& name : {change.SourceSceneName, change.DestinationSceneName})
    if (!name.empty()) _processingScenes.insert(name);
  Answer<bool> done;
  StartRoutine(Process(change, options, done));
  return done;
}

Task<> SceneLoader::Process(SceneTransitionDefinition change, SceneLoadOptions options, Answer<bool> done) {
  Ref<SceneTransitionDecoratorLoader> loader;
  // An exception and a failed download are kept apart: the first sets hasFailed, the second only
  // leaves isFetched false, and then the old scene is still there.
  bool isFetched = false, hasFailed = false;
  try {
    loader = co_await CreateDecoratorLoader(change);
    isFetched = co_await CoverAndFetch(loader, change, options);
    if (isFetched) co_await Swap(change, options);
    // Also awaited after a failed download, so that the old scene comes into view again.
    co_await loader->HideAndUnloadCoroutine();
  } catch (const std::exception& error) {
    Report(change, error);
    hasFailed = true;
  }
  if (loader) loader->Object().Destroy();  // also after a failure, or the cover would hide the popup about it
  // The names are released before the callbacks and the answer below, so whoever reacts to them
  // can request the same scenes again. Erasing an empty name does nothing.
  _processingScenes.erase(change.SourceSceneName);
  _processingScenes.erase(change.DestinationSceneName);
  AssetStore::Release();

  // The general event is for failures that nobody else handles. With OnDownloadFailed set, as in a
  // move between places, a failed download goes to that callback alone.
  if (hasFailed || (!isFetched && !options.OnDownloadFailed))
    OnSceneOperationFailed.Raise();
  else
    Tell(isFetched ? options.OnSceneProcessingEnded : options.OnDownloadFailed);
  done.Give(isFetched && !hasFailed);
}

Task<Ref<SceneTransitionDecoratorLoader>> SceneLoader::CreateDecoratorLoader(SceneTransitionDefinition change) {
  // The host scene is loaded by the first request only. Later ones await the same operation, even
  // if it is still under way.
  if (!_hostLoad) _hostLoad = SceneUtil::LoadSceneAsync(SceneName::SceneLoader, true).Done;
  co_await *_hostLoad;
  Ref<SceneLoaderHost> host = Scenes::FindFirst<SceneLoaderHost>();
  // Each request gets its own copy, so two that overlap do not share a cover.
  auto& worker = host->DecoratorLoader.Spawn(&host->Object());
  worker.Name = fmt::format("Worker: {}->{}", change.SourceSceneName, change.DestinationSceneName);
  co_return Ref(worker.Get<SceneTransitionDecoratorLoader>());
}

// The download comes first, so that the old scene can go on if it fails.
Task<bool> SceneLoader::CoverAndFetch(Ref<SceneTransitionDecoratorLoader> loader, SceneTransitionDefinition change,
                                      SceneLoadOptions options) {
  loader->Select(change, options.OverridingDecoratorKeys);
  // With nothing to fetch there is no way back to consider, so the caller is told before the cover
  // appears. Otherwise it is told only after the download, and a failure leaves the old scene
  // undisturbed.
  if (!loader->NeedsPreProcess(change)) {
    Tell(options.OnSceneProcessingStarted);
    co_await loader->LoadAndShowCoroutine();
    co_return true;
  }
  co_await loader->LoadAndShowCoroutine();
  try {
    co_await loader->PreProcessCoroutine();
  } catch (const std::exception& error) {
    // Caught here so that Process sees a plain false and not an error. A failure to show the cover
    // is not caught and does reach Process as one.
    Report(change, error);
    co_return false;
  }
  Tell(options.OnSceneProcessingStarted);
  co_return true;
}

Task<> SceneLoader::Swap(SceneTransitionDefinition change, SceneLoadOptions options) {
  auto& [from, to] = change;
  Tell(options.OnLoaderSceneReady);
  // The old scene is gone before the new one is loaded. A reload depends on this order, as both
  // have the same name.
  if (!from.empty()) {
    co_await UnloadScene(from);
    Tell(options.OnSourceSceneUnloaded);
  }
  if (!to.empty()) {
    co_await LoadScene(to);
    // The scene is made active before the callback, so that the callback already works in it.
    if (options.SetDestinationSceneActive) Scenes::SetActive(to);
    Tell(options.OnDestinationSceneLoaded);
  }
  // Gives the new scene one frame under the cover before Process takes the cover away.
  co_await NextFrame();
}

Task<> SceneLoader::UnloadScene(std::string scene) {
  // The entry is taken out before the check. A scene without an entry cannot be unloaded here,
  // even if it is open.
  auto loaded = _sceneLoadOps.extract(scene);
  if (!loaded || !loaded.mapped().IsSceneLoaded()) throw std::runtime_error("Failed to unload scene: " + scene);
  co_await SceneUtil::UnloadSceneAsync(loaded.mapped());
}

Task<> SceneLoader::LoadScene(std::string scene) {
  try {
    auto operation = SceneUtil::LoadSceneAsync(scene, true);
    co_await operation.Done;
    // Recorded only after a successful load, since UnloadScene needs this operation later.
    _sceneLoadOps.insert_or_assign(scene, operation);
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("Failed to load scene: {}: {}", scene, error.what()));
  }
}
