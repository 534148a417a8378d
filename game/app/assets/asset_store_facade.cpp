/*
 * Starts the asset store in a fixed order: initialise, update the catalogues, clean the bundle
 * cache, run the registered tasks, and download ahead. Succeeds turns the exception of a step into
 * a log entry and false. The registered tasks run outside it, so their exceptions reach the
 * caller, or InitializeCoroutine, which keeps the message in the shared state. The callback has to
 * be set before the start. The look-ups at the end search the store's locators.
 */
#include "game/app/assets/asset_store_facade.h"

namespace AssetStoreFacade {
namespace {

struct State {
  std::string CoroutineErrorMsg;
  std::function<std::vector<Answer<>>()> PostUpdateCatalogCallback;
};
Static<State> s_state;

Task<> InitializeAssetStoreAsync() { co_await AssetStore::Initialize(); }

Task<> UpdateCatalogsAsync() {
  std::vector<std::string> outdated;
  try {
    outdated = co_await AssetStore::CheckForCatalogUpdates();
  } catch (...) {
    Log::Error("Failed to check catalog updates");
    throw;
  }
  if (!outdated.empty()) co_await AssetStore::UpdateCatalogs(outdated);
}

Task<> ReleaseUnusedCachesAsync() { co_await AssetStore::CleanBundleCache(); }

Task<> PreDownloadDependenciesAsync(AssetKeys keys, MergeMode mergeMode) {
  if (co_await AssetStore::GetDownloadSize(keys) > 0) co_await AssetStore::DownloadDependencies(keys, mergeMode).Done;
}

// The text is taken by value because it has to outlive the wait for the step.
Task<bool> Succeeds(Task<> step, std::string failure) {
  try {
    co_await std::move(step);
    co_return true;
  } catch (...) {
    Log::Caught("AssetStoreFacade");
    Log::Error("{}", failure);
    co_return false;
  }
}

Task<> RunPostUpdateTasks() {
  if (!s_state->PostUpdateCatalogCallback) co_return;
  auto tasks = s_state->PostUpdateCatalogCallback();
  for (auto& task : tasks) co_await task;
  // Reached when all tasks have succeeded. If one throws, the callback stays registered for the
  // next start.
  s_state->PostUpdateCatalogCallback = nullptr;
}

Task<bool> Initialize(AssetStoreStart start) {
  if (!co_await Succeeds(InitializeAssetStoreAsync(), "Failed to initialize AssetStore")) co_return false;
  if (start.UpdateCatalogsManually)
    co_await Succeeds(UpdateCatalogsAsync(), "Failed to update catalogs");  // the stored ones will do
  if (start.ReleaseUnusedCaches && !co_await Succeeds(ReleaseUnusedCachesAsync(), "Failed to release unused caches"))
    co_return false;
  // Comes before the pre-download because the tasks may prepare it: those of the cloud store
  // resolve the addresses of its files.
  co_await RunPostUpdateTasks();
  if (start.PreDownloadKeys.empty()) co_return true;
  co_return co_await Succeeds(PreDownloadDependenciesAsync(start.PreDownloadKeys, start.MergeMode),
                              "Failed to pre-download dependencies");
}

}  // namespace

Answer<bool> InitializeAsync(AssetStoreStart start) { return Begin(Initialize(std::move(start))); }

Task<bool> InitializeCoroutine(AssetStoreStart start) {
  // Drops the message of an earlier start. If the answer is false and the message is empty, a step
  // has failed and the log tells which.
  s_state->CoroutineErrorMsg.clear();
  try {
    co_return co_await InitializeAsync(start);
  } catch (const std::exception& error) {
    s_state->CoroutineErrorMsg = error.what();
    co_return false;
  }
}

const std::string& CoroutineErrorMsg() { return s_state->CoroutineErrorMsg; }

void SetPostUpdateCatalogCallback(std::function<std::vector<Answer<>>()> callback) {
  s_state->PostUpdateCatalogCallback = std::move(callback);
}

}  // namespace AssetStoreFacade

const ResourceLocator* AssetStoreUtil::TryGetResourceLocator(const std::string& key, size_t type) {
  if (key.empty()) return nullptr;
  for (auto& locator : AssetStore::ResourceLocators())
    if (!locator.Locate(key, type).empty()) return &locator;
  return nullptr;
}

// Several keys and locators can lead to the same asset. The map keeps one location for each
// InternalId, the last one found, and the result is sorted by that id.
ResourceLocations AssetStoreUtil::GetAllLocations(size_t type) {
  std::map<std::string, ResourceLocation> byId;
  for (auto& locator : AssetStore::ResourceLocators())
    for (auto& key : locator.Keys())
      for (auto& location : locator.Locate(key, type)) byId[location.InternalId] = location;
  ResourceLocations all;
  for (auto& [id, location] : byId) all.push_back(location);
  return all;
}
