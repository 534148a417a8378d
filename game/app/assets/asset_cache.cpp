/*
 * Caches loaded main assets by key and counts their references per load handle. LoadAsync
 * registers a request and begins Load, which looks up the locations, plans which assets are new,
 * loads those, and then takes its references and answers the handle. ClearCache gives these
 * references up again, and GiveBack does so at whatever stage the load is. Find and FindSubAsset
 * read from the cache, and sub-assets are loaded on demand and kept with their main asset. All of
 * them share s_state, which can change while a load waits, so Load checks it again afterwards.
 */
#include "game/app/assets/asset_cache.h"

#include "game/foundation/text_util.h"

namespace AssetCache {

Event<> OnAssetCacheLoaded;

namespace {

// ---- keys

bool IsValid(const std::string& text) { return !TextUtil::IsBlank(text); }
bool IsKeySpecifyingSubAsset(const std::string& key) { return key.find('[') != key.npos && key.ends_with(']'); }

std::string MainNameOf(const std::string& key) {
  return IsKeySpecifyingSubAsset(key) ? key.substr(0, key.find('[')) : key;
}

// Takes what follows the first bracket, up to a second one, and strips the closing brackets:
// "Icons[coin]" becomes "coin]" and then "coin". "Icons[]" gives an empty name, which FindSubAsset
// rejects.
std::string SubAssetNameOf(const std::string& key) {
  auto name = key.substr(key.find('[') + 1);
  name = name.substr(0, name.find('['));
  return name.substr(0, name.find_last_not_of(']') + 1);
}

// Returns the digits of a GUID, in whichever form it is written, or none for any other text.
std::optional<std::string> AsGuid(const std::string& key) {
  constexpr size_t length = 32;
  std::string digits;
  for (size_t at = 0; at < key.size(); at++) {
    // Skips both characters of a prefix, as its 0 would otherwise count as a digit and push the
    // total above 32.
    if (key.compare(at, 2, "0x") == 0)
      at++;
    else if (std::isxdigit(static_cast<unsigned char>(key[at])))
      digits += static_cast<char>(std::tolower(key[at]));
    else if (std::string_view("-{}(),").find(key[at]) == std::string_view::npos)
      return {};
  }
  // The count matters because ordinary names can consist of hex digits: "Cafe3" passes the loop
  // with five digits and is turned down here.
  return digits.size() == length ? std::optional(digits) : std::nullopt;
}

// ---- cached assets

// A main asset with its sub-assets.
struct CachedAssetResource {
  std::string Key;
  engine::Asset Asset;
  int ReferenceCount = 1;
  std::set<size_t> LoadableSubAssetTypes;
  std::vector<engine::Asset> SubAssets;  // those that were requested

  bool HasSubAssets() const { return !LoadableSubAssetTypes.empty(); }

  void IncrementReferenceCount() {
    // ClearCache takes an asset out of ByKey when its count reaches 0, so a reference to it must
    // go through TakeReference, which can enter it again.
    if (ReferenceCount == 0)
      throw std::logic_error(
          fmt::format("Cannot increment reference count for this({}) because it is already released", Key));
    ReferenceCount++;
  }

  void DecrementReferenceCount() {
    if (ReferenceCount < 1)
      throw std::logic_error(fmt::format("Cannot decrement reference count for this({}) because it is already 0", Key));
    if (--ReferenceCount > 0) return;
    SubAssets.clear();
    LoadableSubAssetTypes.clear();
  }

  std::optional<engine::Asset> LoadCachedSubAsset(const std::string& name, size_t type) {
    // For the key "Icons", the name "coin" gives "Icons[coin]". A name equal to the key keeps the
    // plain address, and the type then picks the asset among those that share it.
    auto address = name == Key ? Key : fmt::format("{}[{}]", Key, name);
    try {
      // This blocks until the asset is there. If nothing was located, at(0) throws, so an unknown
      // name ends in the same catch as a failed load.
      return SubAssets.emplace_back(
          AssetStore::LoadAssets(AssetStore::Locate({address}, MergeMode::None, type)).Wait().at(0));
    } catch (const std::exception&) {
      Log::Error("Failed to load sub assets for key({})", Key);
      return {};
    }
  }
};
using Resources = std::vector<std::shared_ptr<CachedAssetResource>>;

// A running load.
struct CacheRequest {
  AssetKeys Keys;
  engine::MergeMode MergeMode;
  LoadHandle Handle;
  bool IsGivenBack = false;  // before it has ended

  std::string Text() const { return fmt::format("keys({}) in {} mode", fmt::join(Keys, ", "), EnumName(MergeMode)); }
};

struct State {
  // The ReferenceCount of an entry equals the number of times that ByHandle lists it, which may be
  // more than once for the same handle.
  std::unordered_map<std::string, std::shared_ptr<CachedAssetResource>> ByKey;
  std::unordered_map<LoadHandle, Resources> ByHandle;  // what each finished load holds
  std::vector<CacheRequest> ProcessingRequests;
};
Static<State> s_state;

std::shared_ptr<CachedAssetResource> TryGetCachedAsset(const std::string& key) {
  auto found = s_state->ByKey.find(key);
  return found == s_state->ByKey.end() ? nullptr : found->second;
}

// An asset that is cached by its address can also be requested by its GUID.
std::shared_ptr<CachedAssetResource> TryGetCachedAssetWithAlternativeKey(const std::string& key) {
  // AsGuid brings the different spellings to 32 lower-case digits, and the location found by them
  // tells the address, which is the key of the cache.
  auto guid = AsGuid(key);
  auto locations = guid ? AssetStore::Locate({*guid}, MergeMode::None) : ResourceLocations();
  return locations.empty() ? nullptr : TryGetCachedAsset(locations.front().PrimaryKey);
}

bool CheckKey(const std::string& key) {
  if (!IsValid(key)) Log::Error("Key({}) not valid", key);
  return IsValid(key);
}

// ReleaseSubAssets passes false for triesAlternative and so accepts just the key under which the
// asset is cached.
std::shared_ptr<CachedAssetResource> CachedOrLogged(const std::string& key, bool triesAlternative) {
  auto resource = TryGetCachedAsset(key);
  if (!resource && triesAlternative) resource = TryGetCachedAssetWithAlternativeKey(key);
  if (!resource) Log::Error("Cached asset not found for key({})", key);
  return resource;
}

bool CheckSubAssets(const CachedAssetResource& resource, const std::string& key) {
  if (!resource.HasSubAssets()) Log::Error("Cached asset found for key({}) but it does not have sub assets", key);
  return resource.HasSubAssets();
}

// ---- loading

// What a load needs. It takes its references only when everything has arrived, so that a failed load holds nothing.
struct LoadPlan {
  // Existing can hold the same asset twice if two locations lead to it. Each entry takes a
  // reference and ClearCache drops each, so the count still comes out even.
  Resources Existing, New;
  ResourceLocations LoadList;  // one for each entry of New
};

// Replaces the location of a sub-asset by that of its main asset and notes the sub-asset's type.
// If the store knows no main asset, the sub-asset itself is loaded under the main name, and no
// type is noted.
ResourceLocation MainLocationOf(const ResourceLocation& location, CachedAssetResource& resource) {
  if (!IsKeySpecifyingSubAsset(location.PrimaryKey)) return location;
  auto mains = AssetStore::Locate({resource.Key}, MergeMode::None);
  if (mains.empty()) return location;
  resource.LoadableSubAssetTypes.insert(location.ResourceType);
  Log::Info("Main asset caching is implicitly requested by sub asset: {}", resource.Key);
  return mains.front();
}

LoadPlan PlanFor(const ResourceLocations& locations) {
  LoadPlan plan;
  // The pointers stay valid while plan.New grows, because that moves the shared pointers and not
  // the resources they own.
  std::unordered_map<std::string, CachedAssetResource*> planned;
  for (auto& location : locations) {
    // Scenes are not cached. A load that matches nothing else ends with an empty plan and a
    // warning, not with a failure.
    if (location.ResourceType == Assets::SceneType) continue;
    auto key = MainNameOf(location.PrimaryKey);
    if (auto cached = TryGetCachedAsset(key)) {
      plan.Existing.push_back(cached);
    } else if (auto known = planned.find(key); known != planned.end()) {
      // With the locations Icons, Icons[coin] and Icons[cup], the first makes the one entry to
      // load, and the other two just add their types to it.
      known->second->LoadableSubAssetTypes.insert(location.ResourceType);
    } else {
      auto& resource = *plan.New.emplace_back(std::make_shared<CachedAssetResource>(key));
      planned[key] = &resource;
      plan.LoadList.push_back(MainLocationOf(location, resource));
    }
  }
  return plan;
}

// Other loads may have cached or released it since this load was planned.
std::shared_ptr<CachedAssetResource> TakeReference(const std::shared_ptr<CachedAssetResource>& resource) {
  // If another load has cached the key in the meantime, its resource is kept and the planned one
  // is dropped. If a planned Existing resource was released, it is entered again, which is why its
  // count is set from 0 back to 1.
  auto [kept, isNew] = s_state->ByKey.try_emplace(resource->Key, resource);
  if (isNew) {
    resource->ReferenceCount = 1;
  } else {
    kept->second->IncrementReferenceCount();
    Log::Info("Already loaded asset found for key({}). Incrementing reference count({}).", resource->Key,
              kept->second->ReferenceCount);
  }
  return kept->second;
}

Task<ResourceLocations> LocationsFor(CacheRequest request) {
  try {
    co_return co_await AssetStore::LoadResourceLocations(request.Keys, request.MergeMode);
  } catch (const std::exception&) {
    throw std::runtime_error("Failed to load resource locations");
  }
}

Task<std::vector<Asset>> LoadNew(LoadPlan plan, CacheRequest request) {
  // Everything may be cached already, so this is no error: Load goes on and takes its references
  // to the existing assets.
  if (plan.LoadList.empty()) {
    Log::Warning("No assets found to load with {}", request.Text());
    co_return std::vector<Asset>();
  }
  try {
    co_return co_await AssetStore::LoadAssets(plan.LoadList);
  } catch (const std::exception&) {
    Log::Error("Failed to load assets");
    throw;
  }
}

// The pointer leads into a vector, so it is valid just until a request is added or removed.
CacheRequest* FindRequest(const LoadHandle& handle) {
  auto found = std::ranges::find(s_state->ProcessingRequests, handle, &CacheRequest::Handle);
  return found == s_state->ProcessingRequests.end() ? nullptr : &*found;
}

void EndRequest(const LoadHandle& handle) {
  std::erase_if(s_state->ProcessingRequests, [&](auto& known) { return known.Handle == handle; });
}

Task<> Load(CacheRequest request) {
  try {
    auto plan = PlanFor(co_await LocationsFor(request));
    auto assets = co_await LoadNew(plan, request);
    auto running = FindRequest(request.Handle);
    // ClearAllCaches has removed the request while the assets were loading. Failing here keeps
    // them out of the new, empty state.
    if (!running) throw std::runtime_error("The caches were cleared");
    // Must be read before EndRequest, which erases the request that it points to.
    bool isGivenBack = running->IsGivenBack;
    EndRequest(request.Handle);
    // Nobody wants the assets any more, so no references are taken, and whoever waits for the
    // handle gets an empty list instead of an error.
    if (isGivenBack) {
      request.Handle.Give(std::vector<Asset>());
      AssetStore::Release();
      co_return;
    }
    // The entry is made even if nothing was loaded, so that ClearCache knows the handle. The
    // references are taken before the handle is answered, so that whoever waits for it finds the
    // assets in the cache.
    auto& held = s_state->ByHandle[request.Handle];
    for (size_t i = 0; i < assets.size(); i++) {
      plan.New[i]->Asset = assets[i];
      held.push_back(TakeReference(plan.New[i]));
    }
    for (auto& resource : plan.Existing) held.push_back(TakeReference(resource));
    request.Handle.Give(assets);
    if (!assets.empty()) OnAssetCacheLoaded.Raise();
  } catch (...) {
    // A failed request must go too, or LoadAsync would refuse the same keys as already loading.
    EndRequest(request.Handle);
    request.Handle.Fail(std::current_exception());
  }
}

LoadHandle Failed(const std::string& text) {
  LoadHandle handle;
  handle.Fail(text);
  return handle;
}

}  // namespace

LoadHandle LoadAsync(const AssetKeys& keys, MergeMode mergeMode) {
  if (keys.empty()) return Failed("No keys to load");
  CacheRequest request{keys, mergeMode};
  // The order of the keys counts: {A, B} and {B, A} are different requests and may run side by
  // side.
  auto isSame = [&](auto& running) { return running.Keys == keys && running.MergeMode == mergeMode; };
  if (std::ranges::any_of(s_state->ProcessingRequests, isSame)) return Failed("Already loading for " + request.Text());
  // Has to happen before Load begins, because Load takes a missing request to mean that the caches
  // were cleared. The copies of the request share one handle.
  s_state->ProcessingRequests.push_back(request);
  Begin(Load(request));
  return request.Handle;
}

// A handle can be cleared only once, or it would release the references of other loads.
void ClearCache(const LoadHandle& handle) {
  auto held = s_state->ByHandle.extract(handle);
  if (!held) {
    Log::Error("No cached assets found for this handle({})", fmt::ptr(&handle.Shared()));
    return;
  }
  for (auto& resource : held.mapped()) {
    resource->DecrementReferenceCount();
    // An asset that this handle holds twice goes from 2 to 1 and then to 0, and leaves ByKey at
    // the second step.
    if (resource->ReferenceCount == 0) s_state->ByKey.erase(resource->Key);
  }
  int left = 0;
  for (auto& resource : held.mapped()) left += resource->ReferenceCount;
  if (left > 0) Log::Warning("ReferenceCount({}) of this handle still greater than 0 so that it is not released", left);
  AssetStore::Release();
}

// A running load is just marked, and Load drops its result when it arrives. A finished one is
// cleared. A handle that has failed or was cleared is in neither list, so nothing happens.
void GiveBack(const LoadHandle& handle) {
  if (auto running = FindRequest(handle))
    running->IsGivenBack = true;
  else if (s_state->ByHandle.contains(handle))
    ClearCache(handle);
}

// This also forgets the running requests, so those loads fail when their assets arrive. Older
// handles are unknown from here on.
void ClearAllCaches() {
  *s_state = {};
  AssetStore::Release();
}

// The main asset and its reference count stay as they are, and the next FindSubAsset loads the
// sub-asset again.
void ReleaseSubAssets(const std::string& runtimeKey) {
  auto resource = CheckKey(runtimeKey) ? CachedOrLogged(runtimeKey, false) : nullptr;
  if (!resource || !CheckSubAssets(*resource, runtimeKey)) return;
  resource->SubAssets.clear();
  AssetStore::Release();
}

std::optional<Asset> Find(const std::string& runtimeKey, size_t type) {
  if (!CheckKey(runtimeKey)) return {};
  if (IsKeySpecifyingSubAsset(runtimeKey))
    return FindSubAsset(MainNameOf(runtimeKey), SubAssetNameOf(runtimeKey), type);
  auto resource = CachedOrLogged(runtimeKey, true);
  if (!resource) return {};
  // The type is the index of the alternative that the Asset variant holds. A sprite behind an
  // asset of another type is not found here but by GetSubAssetSprite.
  if (resource->Asset.index() == type) return resource->Asset;
  Log::Error("Cached asset found for key({}) but asset is not of type {}", runtimeKey, Assets::NameOfType(type));
  return {};
}

std::optional<Asset> FindSubAsset(const std::string& runtimeKey, const std::string& subAssetName, size_t type) {
  if (!IsValid(subAssetName)) {
    Log::Error("SubAssetName({}) not valid", subAssetName);
    return {};
  }
  if (!CheckKey(runtimeKey)) return {};
  if (IsKeySpecifyingSubAsset(runtimeKey)) {
    Log::Error("Both runtimeKey and subAssetName include subAsset name. Please use only one of them");
    return {};
  }
  auto resource = CachedOrLogged(runtimeKey, true);
  if (!resource || !CheckSubAssets(*resource, runtimeKey)) return {};
  return resource->LoadCachedSubAsset(subAssetName, type);
}

}  // namespace AssetCache
