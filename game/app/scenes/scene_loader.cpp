#include "game/app/scenes/scene_loader.h"

#include "engine/assets/asset_store.h"

#include "game/app/scenes/scene_name.h"
#include "game/foundation/asset_store_extensions.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/foundation/file_size_util.h"
#include "game/ui/context_control.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/load_window_context.h"

Answer<bool> SceneLoader::Load(const std::string& scene, const SceneLoadOptions& options) {
  return Instance()->Begin({"", scene}, options);
}
Answer<bool> SceneLoader::Unload(const std::string& scene, const SceneLoadOptions& options) {
  return Instance()->Begin({scene, ""}, options);
}
Answer<bool> SceneLoader::Reload(const std::string& scene, const SceneLoadOptions& options) {
  return Instance()->Begin({scene, scene}, options);
}
Answer<bool> SceneLoader::Transition(const std::string& from, const std::string& to, const SceneLoadOptions& options) {
  return Instance()->Begin({from, to}, options);
}

bool SceneLoader::IsPossible(const SceneTransitionDefinition& change) const {
  auto& [from, to] = change;
  auto isLoaded = [](const std::string& name) {
    auto scene = Scenes::Get(name);
    return scene && scene->IsLoaded();
  };
  for (auto& name : {from, to})
    if (_processingScenes.contains(name)) {
      Log::Error("Scene({}) is already being processed", name);
      return false;
    }
  if (!from.empty() && !isLoaded(from)) {
    Log::Error("Scene({}) is not loaded", from);
    return false;
  }
  if (!to.empty() && to != from && isLoaded(to)) {
    Log::Error("Scene({}) is already loaded", to);
    return false;
  }
  return true;
}

Answer<bool> SceneLoader::Begin(const SceneTransitionDefinition& change, const SceneLoadOptions& options) {
  if (!IsPossible(change)) return Given(false);
  for (auto& name : {change.SourceSceneName, change.DestinationSceneName})
    if (!name.empty()) _processingScenes.insert(name);
  Answer<bool> done;
  StartRoutine(Process(change, options, done));
  return done;
}

Task<> SceneLoader::Process(SceneTransitionDefinition change, SceneLoadOptions options, Answer<bool> done) {
  bool isDone = false;
  try {
    co_await Change(change, options);
    isDone = true;
  } catch (const std::exception& error) {
    CloudServicesManager::LogCrashReportException(
        fmt::format("[SceneLoader] {} -> {}: {}", change.SourceSceneName, change.DestinationSceneName, error.what()));
  }
  _processingScenes.erase(change.SourceSceneName);
  _processingScenes.erase(change.DestinationSceneName);
  if (!isDone) OnSceneOperationFailed.Raise();
  done.Give(isDone);
}

namespace {
// What hides a change goes with it, also when it fails: the popup that tells so lies below.
struct Cover {
  std::vector<Ref<SceneTransitionDecorator>> Decorators;
  ~Cover() {
    for (auto& decorator : Decorators)
      if (decorator) decorator->Object().Destroy();
  }
};
}  // namespace

Task<> SceneLoader::Change(SceneTransitionDefinition change, SceneLoadOptions options) {
  auto call = [](const Action& action) {
    if (action) Log::Guard("SceneLoader", action);
  };
  if (!Scenes::FindFirst<SceneTransitionDecoratorLoader>()) co_await Scenes::Load(SceneName::SceneLoader, true);
  Ref<SceneTransitionDecoratorLoader> loader = Scenes::FindFirst<SceneTransitionDecoratorLoader>();

  auto& [from, to] = change;
  call(options.OnSceneProcessingStarted);
  if (!to.empty()) co_await DownloadWithConfirm({to}, false);  // asks the player, so before anything is covered
  Cover cover{loader->Create(options.OverridingDecoratorKeys.value_or(loader->KeysFor(change)))};
  for (auto& decorator : cover.Decorators) co_await decorator->Show();
  call(options.OnLoaderSceneReady);

  if (!from.empty()) {
    co_await Scenes::Unload(from);
    call(options.OnSourceSceneUnloaded);
  }
  if (!to.empty()) {
    co_await Scenes::Load(to, true);
    call(options.OnDestinationSceneLoaded);
  }
  co_await NextFrame();
  for (auto& decorator : cover.Decorators)
    if (decorator) co_await decorator->Hide();
}

// ---- downloads

namespace {
Task<bool> Download(std::vector<std::string> keys, bool canCancel) {
  while (true) {
    int64_t size = 0;
    bool isDone = true;
    try {
      size = co_await Assets::DownloadSize(keys);
      if (size == 0) co_return true;
      bool isWanted = co_await ContextControl::OpenConfirmPopup(
          {.Title = ScriptLocalization::UI_CDN::Title(),
           .Text = fmt::format("<size=200%>{}</size>\n\n{}", FileSizeUtil::FormatFileSize(size),
                               ScriptLocalization::UI_CDN::Warning()),
           .Cancel = canCancel ? ScriptLocalization::UI::Cancel() : "",
           .HasCancel = canCancel});
      if (!isWanted && canCancel) co_return false;
      auto window = ContextOf<LoadWindowContext>();
      window->SetAssetDownload(true);
      for (auto download = Assets::Download(keys);; co_await NextFrame()) {
        auto downloaded = download.IsDone() ? size : Assets::Downloaded();
        window->SetAssetDownloadRatio(
            fmt::format("{} / {}", FileSizeUtil::FormatFileSize(downloaded), FileSizeUtil::FormatFileSize(size)),
            static_cast<float>(downloaded) / static_cast<float>(size));
        if (!download.IsDone()) continue;
        if (auto error = AssetStoreExtensions::GetDownloadError(download)) throw std::runtime_error(*error);
        break;
      }
      window->SetAssetDownload(false);
    } catch (const std::exception& error) {
      CloudServicesManager::LogCrashReportException(fmt::format("[SceneLoader] Download: {}", error.what()));
      isDone = false;
    }
    if (isDone) co_return true;
    bool isAgain = co_await ContextControl::OpenConfirmPopup(
        {.Title = ScriptLocalization::Backend::PreDownloadAssetStoreFailed(),
         .Text = ScriptLocalization::Backend::Try_Again(),
         .Cancel = canCancel ? ScriptLocalization::UI::Cancel() : ScriptLocalization::UI::Quit(),
         .HasCancel = true});
    if (isAgain) continue;
    if (!canCancel) Program::Quit();
    co_return false;
  }
}
}  // namespace

Answer<bool> SceneLoader::DownloadWithConfirm(std::vector<std::string> keys, bool canCancel) {
  return engine::Begin(Download(std::move(keys), canCancel));
}
