/*
 * Connects the asset store to the cloud's storage and then starts it. The initializer first waits
 * for ApplyTask, which installs the providers and hooks, and then hands over to AssetStoreFacade
 * with a callback that resolves storage locations after the catalogue update. Resolved addresses
 * go into the Addresses of the extension, and s_state keeps their exact spelling. While the store
 * runs, the id hook begins to resolve a location, and the web request hook puts the exact address
 * back.
 */
#include "game/app/assets/cloud_asset_store.h"

#include "services/bundle_server.h"
#include "services/cloud_storage_extension.h"

#include "game/app/assets/asset_store_facade.h"
#include "game/foundation/components/callback_distributor_by_frame.h"

namespace {

struct State {
  bool IsInstalled = false;
  std::optional<Answer<bool>> Applied;
  std::map<std::string, std::string> OriginalStorageUrl;  // by its unescaped form
  std::set<std::string> ProcessingUrl;
};
Static<State> s_state;

CloudStorageExtension& Extension() { return CloudStorageExtension::Instance(); }

}  // namespace

namespace CloudAssetStoreCacheExtensions {
namespace {

constexpr int QueriesInAFrame = 2;

// Returns false while its address is not known.
bool NoteOriginal(const std::string& gsUrl) {
  auto address = Extension().Addresses.find(gsUrl);
  if (address == Extension().Addresses.end()) return false;
  // An address with "a%2Fb" is kept under "a/b", so a request that arrives with the escapes undone
  // still leads to the exact text.
  s_state->OriginalStorageUrl[BundleServer::Unescaped(address->second)] = address->second;
  return true;
}

Task<> Resolve(std::string gsUrl) {
  if (NoteOriginal(gsUrl)) co_return;
  Answer<> turn;
  // Waits for a turn in a queue that lets two through per frame, so five unknown locations need
  // three frames. Known ones have returned above without a turn.
  CallbackDistributorByFrame::Instance()->SetProcessableCountInAFrame(QueriesInAFrame);
  CallbackDistributorByFrame::Instance()->EnqueueRequest([turn] { turn.Give(); });
  co_await turn;
  try {
    auto address = co_await BundleServer::DownloadAddress(gsUrl);
    // Must be stored first, because NoteOriginal reads it from there.
    Extension().Addresses[gsUrl] = address;
    NoteOriginal(gsUrl);
  } catch (const std::exception& error) {
    // The exception ends here, so a start that waits for this task goes on. The location stays
    // without an address, and a later call tries again.
    Log::Error("Could not get url for: {}, {}", gsUrl, error.what());
  }
}

Task<> ResolveMarked(std::string gsUrl) {
  co_await Resolve(gsUrl);
  // Also reached after a logged failure, so that the location does not count as processing for
  // ever and can be requested again.
  s_state->ProcessingUrl.erase(gsUrl);
}

}  // namespace

std::string IdTransformFunc(const ResourceLocation& location) {
  // This does not wait for the address. The extension can ask through IsProcessingUrl whether it
  // is on its way.
  if (CloudStorageExtension::IsStorageLocation(location.InternalId)) CacheStorageUrl(location.InternalId);
  return Extension().IdTransform(location);
}

void GetWebRequestFunc(AssetWebRequest& request) {
  auto original = GetOriginalStorageUrl(request.Url);
  // GetOriginalStorageUrl returns its argument for an unknown address, so such requests pass
  // unchanged.
  if (original == request.Url) return;
  Log::Info("Restore to original URL: {}", original);
  request.Url = original;
}

void CacheStorageUrl(const std::string& gsUrl) {
  // The insertion fails for a location that is being resolved, which keeps a second run from
  // starting.
  if (s_state->ProcessingUrl.insert(gsUrl).second) Begin(ResolveMarked(gsUrl));
}

// These runs are not entered in ProcessingUrl, so IsProcessingUrl does not report them.
Answer<> GetStorageUrlTask(const std::string& gsUrl) { return Begin(Resolve(gsUrl)); }
bool IsProcessingUrl() { return !s_state->ProcessingUrl.empty(); }
bool IsProcessingUrl(const std::string& gsUrl) { return s_state->ProcessingUrl.contains(gsUrl); }

std::string GetOriginalStorageUrl(const std::string& storageUrl) {
  auto original = s_state->OriginalStorageUrl.find(storageUrl);
  return original == s_state->OriginalStorageUrl.end() ? storageUrl : original->second;
}

}  // namespace CloudAssetStoreCacheExtensions

namespace CloudAssetStoreSettings {
namespace {

Task<bool> Apply(AssetKeys keys) {
  // Apply can run again after a failure, but a second installation would add the providers twice
  // and wrap the hooks around themselves.
  if (!std::exchange(s_state->IsInstalled, true)) ApplyStorageSettings();
  Extension().IsSetUp.reset();
  // Pre-warming begins before the check and is waited for after it. A status other than 0 is
  // logged and noted in IsSetUp, but the answer is the result of the pre-warming.
  auto preWarm = CloudStorageExtension::PreWarm(keys);
  int status = co_await BundleServer::CheckDependencies();
  if (status == 0)
    Log::Info("Cloud services are available");
  else
    Log::Error("Could not resolve all cloud services dependencies: {}", status);
  Extension().IsSetUp = status == 0;
  co_return co_await preWarm;
}

}  // namespace

Answer<bool> ApplyTask(const AssetKeys& keys) {
  auto& applied = s_state->Applied;
  // A run that is under way or has succeeded is shared, and the keys of the later call are then
  // ignored. IsDone is asked first, so that Get is not called on a running one.
  if (!applied || (applied->IsDone() && !applied->Get())) applied = Begin(Apply(keys));
  return *applied;
}

void ApplyStorageSettings() {
  namespace Cache = CloudAssetStoreCacheExtensions;
  auto& settings = AssetStore::Settings();
  for (auto kind : {ResourceKind::Bundle, ResourceKind::Catalog, ResourceKind::Hash})
    settings.ResourceProviders.push_back(CloudStorageExtension::ProviderOf(kind));
  // The capture saves the earlier function before the assignment replaces it. It is still called,
  // but the id comes from IdTransformFunc.
  settings.InternalIdTransformFunc = [before = settings.InternalIdTransformFunc](const ResourceLocation& location) {
    if (before) before(location);
    return Cache::IdTransformFunc(location);
  };
  settings.WebRequestOverride = [before = settings.WebRequestOverride](AssetWebRequest& request) {
    if (before) before(request);
    Cache::GetWebRequestFunc(request);
  };
  Extension().IsProcessingUrl = [](const std::string& location) { return Cache::IsProcessingUrl(location); };
  Extension().IsProcessingAnyUrl = [] { return Cache::IsProcessingUrl(); };
}

std::vector<Answer<>> GetPostUpdateCatalogTasks() {
  // Many assets can depend on the same bundle. The set makes one task for each location, and those
  // with a known address are left out.
  std::set<std::string> unresolved;
  auto note = [&](const ResourceLocation& location) {
    auto& id = location.InternalId;
    if (CloudStorageExtension::IsStorageLocation(id) && !Extension().Addresses.contains(id)) unresolved.insert(id);
  };
  for (auto& locator : AssetStore::ResourceLocators())
    for (auto& key : locator.Keys())
      for (auto& location : locator.Locate(key)) {
        note(location);
        std::ranges::for_each(location.Dependencies, note);
      }
  std::vector<Answer<>> tasks;
  // The tasks are all begun here, and the queue in Resolve spreads their requests over the frames.
  for (auto& location : unresolved) tasks.push_back(CloudAssetStoreCacheExtensions::GetStorageUrlTask(location));
  return tasks;
}

}  // namespace CloudAssetStoreSettings

namespace CloudAssetStoreInitializer {
namespace {

// Registers the tasks that this start has to run.
AssetStoreStart PrepareStart(const AssetKeys& preDownloadKeys) {
  AssetStoreFacade::SetPostUpdateCatalogCallback(CloudAssetStoreSettings::GetPostUpdateCatalogTasks);
  return {.UpdateCatalogsManually = true,
          .ReleaseUnusedCaches = true,
          .PreDownloadKeys = preDownloadKeys,
          .MergeMode = MergeMode::Union};
}

// Uses InitializeAsync, so the exception of a post-update task reaches whoever waits for the
// answer. ExecuteCoroutine goes through InitializeCoroutine, which turns it into false.
Task<bool> Execute(AssetKeys prewarmKeys, AssetKeys preDownloadKeys) {
  if (!co_await CloudAssetStoreSettings::ApplyTask(prewarmKeys)) co_return false;
  co_await NextFrame();
  co_return co_await AssetStoreFacade::InitializeAsync(PrepareStart(preDownloadKeys));
}

}  // namespace

Answer<bool> ExecuteTask(const AssetKeys& prewarmKeys, const AssetKeys& preDownloadKeys) {
  return Begin(Execute(prewarmKeys, preDownloadKeys));
}

Answer<bool> ExecuteTask(const AssetKeys& keys) { return ExecuteTask(keys, keys); }

Task<bool> ExecuteCoroutine(AssetKeys prewarmKeys, AssetKeys preDownloadKeys) {
  if (!co_await CloudAssetStoreSettings::ApplyTask(prewarmKeys)) co_return false;
  bool isReady = co_await AssetStoreFacade::InitializeCoroutine(PrepareStart(preDownloadKeys));
  co_await NextFrame();
  co_return isReady;
}

Task<bool> ExecuteCoroutine(AssetKeys keys) { return ExecuteCoroutine(keys, keys); }

}  // namespace CloudAssetStoreInitializer
