/*
 * Finds assets by address, label or id, and fetches the bundles that some of them come in. The
 * catalogue in use decides what the locators hold: they are built from it when first asked for,
 * and dropped when another catalogue takes its place. Locate() merges their finds,
 * MissingBundles() turns these into the bundles still to fetch, and Download() gets them piece by
 * piece. Loading, spawning and releasing go on to Assets and Scenes. Work without a server goes
 * mostly through OnDevice(), which lets a test delay it or make it fail.
 */
#include "engine/assets/asset_store.h"

#include "engine/assets/bundle_cache.h"
#include "services/bundle_server.h"
#include "services/faults.h"

namespace engine {
namespace {

constexpr auto DeviceCatalog = "Device", RemoteCatalog = "Remote";
constexpr std::string_view ScenePrefix = "Scene/";
constexpr size_t GuidLength = 32;
constexpr int64_t PieceSize = 2048;  // of a download, in bytes

struct State {
  AssetStoreSettings Settings{.CatalogLocation = BundleServer::WebLocation};
  // Empty means that they have to be built, which ResourceLocators() does at the next question.
  std::vector<ResourceLocator> Locators;
  std::string CatalogHash;  // of the one in use
  bool IsReleasing = false;
};
Static<State> s_state;

// Sits on each object from Instantiate() and holds a handle of its template, so that the data
// stays while the object is in use. An empty Source means that it has been released.
struct StoreInstance : Component {
  Template Source;
};

// Answers at once, since no server is needed, unless a test disturbs it.
template <class F>
auto OnDevice(const std::string& call, F work) -> Answer<std::invoke_result_t<F>> {
  auto disturbance = Faults::Of("Assets." + call);
  // Captures copies, since a delayed reply runs this after OnDevice() has returned.
  auto checked = [=] {
    if (disturbance.IsFailing) throw std::runtime_error(fmt::format("Assets.{} failed", call));
    return work();
  };
  if (disturbance.IsFailing || disturbance.Delay > 0) return Faults::Reply(disturbance, checked);
  Answer<std::invoke_result_t<F>> answer;
  answer.GiveResultOf(checked);
  return answer;
}

// ---- locations

ResourceLocation LocationOf(const Bundle& bundle) { return {ResourceKind::Bundle, bundle.Name, bundle.Location}; }

// The prefix keeps a scene apart from another asset with the same address. The internal id joins
// path, type and address, so several assets of one file still differ.
ResourceLocation LocationOf(const FiledAsset& asset) {
  auto& info = asset.Info;
  ResourceLocation location{
      .PrimaryKey = std::string(asset.Type == Assets::SceneType ? ScenePrefix : "") + info.Address,
      .InternalId = asset.Path + '#' + info.Type + ':' + info.Address,
      .ResourceType = asset.Type};
  // Each of these bundles contains the file, so one of them is enough. No dependencies means that
  // the asset is on the device.
  for (auto bundle : BundleCache::BundlesWith(asset.Path)) location.Dependencies.push_back(LocationOf(*bundle));
  return location;
}

std::vector<ResourceLocator> MakeLocators() {
  std::vector locators{ResourceLocator(DeviceCatalog)};
  for (auto& asset : Assets::All())
    if (BundleCache::BundlesWith(asset.Path).empty()) locators.back().Add(LocationOf(asset), asset.Info.Labels);
  auto catalog = BundleCache::CatalogInUse();
  if (!catalog) return locators;
  locators.emplace_back(RemoteCatalog);
  // An asset in several bundles is added for the first of them alone, or a key would find it once
  // for each bundle. The comparison is by pointer, so it needs bundles of the catalogue in use,
  // not copies.
  for (auto& bundle : catalog->Bundles)
    for (auto& asset : bundle.Assets)
      if (BundleCache::BundlesWith(asset.Path).front() == &bundle)
        locators.back().Add(LocationOf(asset), asset.Info.Labels);
  return locators;
}

// The finds on the device come first, as its locator does, so FirstAt() prefers them to remote
// ones.
ResourceLocations LocateOne(const std::string& key, std::optional<size_t> type) {
  ResourceLocations found;
  for (auto& locator : AssetStore::ResourceLocators())
    std::ranges::move(locator.Locate(key, type), std::back_inserter(found));
  return found;
}

std::unordered_set<std::string> IdsOf(const ResourceLocations& locations) {
  std::unordered_set<std::string> ids;
  for (auto& location : locations) ids.insert(location.InternalId);
  return ids;
}

ResourceLocation FirstAt(const std::string& key, size_t type) {
  auto found = LocateOne(key, type);
  if (found.empty()) throw std::runtime_error(fmt::format("nothing of that type has the key {}", key));
  return found.front();
}

// ---- catalogues

void UseCatalog(const std::string& text) {
  // Parsing comes first: if it throws, the catalogue, its hash and the locators stay as they were.
  BundleCache::Use(Catalog::Parse(text));
  s_state->CatalogHash = DigestOf(text);
  s_state->Locators.clear();
}

// Opens the stored catalogue, or the one that came with the program if that is missing or damaged.
void OpenCatalog() {
  // Makes repeated calls cheap, so whoever needs the catalogue can call this first.
  if (BundleCache::CatalogInUse()) return;
  if (auto stored = BundleCache::StoredCatalog()) Log::Guard("AssetStore", [&] { UseCatalog(*stored); });
  if (BundleCache::CatalogInUse()) return;
  auto shipped = BundleServer::ShippedCatalog();
  // Not guarded, unlike the other two steps: there is nothing left to fall back on, so the caller
  // has to learn of a failure.
  UseCatalog(shipped);
  Log::Guard("AssetStore", [&] { BundleCache::StoreCatalog(shipped); });
}

// ---- the way to the server

Task<std::string> AddressOf(ResourceLocation location) {
  auto& settings = s_state->Settings;
  // The order matters: the provider is chosen by the id that the transform function returns, and
  // the override sees the address last, after the provider has changed it and it has been
  // unescaped.
  auto id = settings.InternalIdTransformFunc ? settings.InternalIdTransformFunc(location) : location.InternalId;
  auto provider = std::ranges::find_if(
      settings.ResourceProviders, [&](auto& known) { return known.Kind == location.Kind && known.CanProvide(id); });
  if (provider != settings.ResourceProviders.end()) id = co_await provider->AddressOf(id);
  AssetWebRequest request{BundleServer::Unescaped(id)};  // phones unescape the addresses of their web requests, too
  if (settings.WebRequestOverride) settings.WebRequestOverride(request);
  co_return request.Url;
}

Task<std::string> FetchCatalogFile(ResourceKind kind, std::string name) {
  auto address = co_await AddressOf({kind, name, s_state->Settings.CatalogLocation + name});
  co_return co_await BundleServer::Get(address);
}

Task<std::vector<std::string>> CheckHash() {
  // Needed before the comparison, or there would be no hash to compare with at the first call.
  OpenCatalog();
  std::vector<std::string> ids;
  auto hash = co_await FetchCatalogFile(ResourceKind::Hash, "catalog.hash");
  if (hash != s_state->CatalogHash) ids.push_back(RemoteCatalog);
  co_return ids;
}

Task<> Update(std::vector<std::string> ids) {
  // The device's own list has no update, so other ids end here without a request.
  if (!std::ranges::count(ids, RemoteCatalog)) co_return;
  auto text = co_await FetchCatalogFile(ResourceKind::Catalog, "catalog.json");
  UseCatalog(text);  // throws if it is invalid, so that it is not stored
  BundleCache::StoreCatalog(text);
}

std::vector<Bundle> MissingBundles(const AssetKeys& keys, MergeMode mode) {
  OpenCatalog();
  // Finds the bundle again by the name that LocationOf() gave it. The result is not checked, so
  // the locations must come from the same catalogue.
  auto named = [](const ResourceLocation& location) -> const Bundle& {
    return *std::ranges::find(BundleCache::CatalogInUse()->Bundles, location.PrimaryKey, &Bundle::Name);
  };
  auto locations = AssetStore::Locate(keys, mode);
  std::erase_if(locations, [](auto& location) { return location.Dependencies.empty(); });
  // Assets found in several bundles come last: one of those bundles may be fetched anyway.
  std::ranges::stable_sort(locations, {}, [](auto& location) { return location.Dependencies.size(); });
  std::vector<Bundle> missing;
  // A bundle needs no further fetching if it is in the cache or already on the list.
  auto isSeenTo = [&](const ResourceLocation& bundle) {
    return BundleCache::Has(named(bundle)) || std::ranges::count(missing, bundle.PrimaryKey, &Bundle::Name);
  };
  // If one asset is in A alone and another in B and A, the first puts A on the list, and the
  // second then needs nothing. In the other order, both B and A would be fetched.
  for (auto& location : locations)
    if (std::ranges::none_of(location.Dependencies, isSeenTo)) missing.push_back(named(location.Dependencies.front()));
  return missing;
}

int64_t SizeOf(const std::vector<Bundle>& bundles) {
  int64_t size = 0;
  for (auto& bundle : bundles) size += bundle.Size;
  return size;
}

// A bundle is written to the disk only when it has arrived complete.
Task<> Download(AssetKeys keys, MergeMode mode, std::shared_ptr<DownloadStatus> status) {
  auto bundles = MissingBundles(keys, mode);
  // Counts the missing bundles alone, so the progress does not include what the cache already has.
  status->TotalBytes = SizeOf(bundles);
  for (auto& bundle : bundles) {
    auto address = co_await AddressOf(LocationOf(bundle));
    std::string bytes;
    // The number of bytes so far is the offset of the next piece: 5,000 bytes arrive as 2,048,
    // 2,048 and 904.
    while (std::ssize(bytes) < bundle.Size) {
      auto piece = co_await BundleServer::Get(address, std::ssize(bytes), PieceSize);
      // Without this, a server that has no more to give would keep the loop going forever.
      if (piece.empty()) break;
      bytes += piece;
      status->DownloadedBytes += std::ssize(piece);
    }
    BundleCache::Put(bundle, bytes);
  }
}

}  // namespace

std::string ResourceLocation::Guid() const { return DigestOf(InternalId).substr(0, GuidLength); }

void ResourceLocator::Add(ResourceLocation location, const std::vector<std::string>& labels) {
  // Files the place that the location is about to get, so it has to run before the push_back. The
  // look at the last place keeps a location from standing twice under one key, as when a label
  // equals the address or is repeated.
  auto file = [this](const std::string& key) {
    auto& places = _byKey[key];
    if (places.empty() || places.back() != _locations.size()) places.push_back(_locations.size());
  };
  file(location.PrimaryKey);
  std::ranges::for_each(labels, file);
  _locations.push_back(std::move(location));
}

AssetKeys ResourceLocator::Keys() const {
  AssetKeys keys;
  for (auto& [key, places] : _byKey) keys.push_back(key);
  std::ranges::sort(keys);
  return keys;
}

// A key is first taken as an address or a label. If it is neither and has the length of a guid, it
// is compared with the guid of each location, which means a digest for every one of them.
ResourceLocations ResourceLocator::Locate(const std::string& key, std::optional<size_t> type) const {
  ResourceLocations found;
  auto take = [&](const ResourceLocation& location) {
    if (!type || location.ResourceType == *type) found.push_back(location);
  };
  if (auto places = _byKey.find(key); places != _byKey.end()) {
    for (auto place : places->second) take(_locations[place]);
  } else if (key.size() == GuidLength) {
    for (auto& location : _locations)
      if (location.Guid() == key) take(location);
  }
  return found;
}

namespace AssetStore {

AssetStoreSettings& Settings() { return s_state->Settings; }

Answer<> Initialize() { return OnDevice("Initialize", OpenCatalog); }
Answer<std::vector<std::string>> CheckForCatalogUpdates() { return Begin(CheckHash()); }
Answer<> UpdateCatalogs(const std::vector<std::string>& ids) { return Begin(Update(ids)); }
Answer<> CleanBundleCache() { return OnDevice("CleanBundleCache", BundleCache::Clean); }

const std::vector<ResourceLocator>& ResourceLocators() {
  // MakeLocators() returns at least the locator of the device, so the list is empty only before
  // the first call and after a change of catalogue. Such a change also ends the references into
  // it.
  if (s_state->Locators.empty()) s_state->Locators = MakeLocators();
  return s_state->Locators;
}

// With None, only the first key counts. If one key finds 1 and 2 and the next finds 2 and 3, None
// gives 1 and 2, Intersection gives 2, and Union gives 1, 2 and 3. The order of the first key's
// finds is kept.
ResourceLocations Locate(const AssetKeys& keys, MergeMode mode, std::optional<size_t> type) {
  if (keys.empty()) return {};
  auto found = LocateOne(keys.front(), type);
  if (mode == MergeMode::None) return found;
  for (auto& key : std::span(keys).subspan(1)) {
    auto next = LocateOne(key, type);
    if (mode == MergeMode::Intersection) {
      // The set is built once, when the lambda is made, and not for each location.
      std::erase_if(found, [ids = IdsOf(next)](auto& location) { return !ids.contains(location.InternalId); });
    } else {
      std::erase_if(next, [ids = IdsOf(found)](auto& location) { return ids.contains(location.InternalId); });
      std::ranges::move(next, std::back_inserter(found));
    }
  }
  return found;
}

Answer<ResourceLocations> LoadResourceLocations(const AssetKeys& keys, MergeMode mode) {
  return OnDevice("Locate", [=] { return Locate(keys, mode); });
}

Answer<int64_t> GetDownloadSize(const AssetKeys& keys) {
  return OnDevice("DownloadSize", [=] { return SizeOf(MissingBundles(keys, MergeMode::Union)); });
}

AssetDownload DownloadDependencies(const AssetKeys& keys, MergeMode mode) {
  // Shared by the running download and the caller, who can read the progress from it in the
  // meantime.
  auto status = std::make_shared<DownloadStatus>();
  return {Begin(Download(keys, mode, status)), status};
}

Answer<std::vector<Asset>> LoadAssets(const ResourceLocations& locations) {
  return Faults::Reply(Faults::Of("Assets.Load"), [=] {
    // Scenes are skipped, so the result can be shorter than the locations, and the positions need
    // not match.
    std::vector<Asset> assets;
    for (auto& location : locations)
      if (location.ResourceType != Assets::SceneType)
        assets.push_back(Assets::Loaded(location.ResourceType, location.PrimaryKey));
    return assets;
  });
}

Answer<> LoadScene(const std::string& key, bool isAdditional) {
  auto scenes = LocateOne(key, Assets::SceneType);
  // The key may be a label, so the name comes from the location found: Scene/Cafe becomes Cafe.
  if (!scenes.empty()) return Scenes::Load(scenes.front().PrimaryKey.substr(ScenePrefix.size()), isAdditional);
  Answer<> failure;
  failure.Fail(fmt::format("no scene has the key {}", key));
  return failure;
}

void Prepare(const AssetKeys& keys) {
  // Assets that come in bundles are passed over, even if their bundle is already in the cache.
  for (auto& location : Locate(keys, MergeMode::Union))
    if (location.Dependencies.empty() && location.ResourceType != Assets::SceneType)
      Assets::At(location.ResourceType, location.PrimaryKey);
}

void Release() {
  // Many releases before the main thread gets to it lead to one pass of freeing.
  if (std::exchange(s_state->IsReleasing, true)) return;
  OnMain([] {
    // Cleared before the freeing, so that a release during it asks for another pass.
    s_state->IsReleasing = false;
    Assets::FreeUnheld();
  });
}

Answer<Ref<SceneObject>> Instantiate(const std::string& key, SceneObject* parent) {
  // The parent is held as a Ref and looked up when the work runs, which may be later than this
  // call.
  return OnDevice("Instantiate", [key, parent = Ref<SceneObject>(parent)] {
    constexpr auto type = AssetIndex<Template>;
    auto source = std::get<Template>(Assets::Loaded(type, FirstAt(key, type).PrimaryKey));
    auto& object = source.Spawn(parent.Get());
    object.Add<StoreInstance>().Source = source;
    return Ref<SceneObject>(&object);
  });
}

bool ReleaseInstance(SceneObject& object) {
  for (auto& component : object.Components()) {  // also of an object that is being destroyed
    auto instance = dynamic_cast<StoreInstance*>(component.get());
    // Skips an instance that has been released, so a second call returns false and does not
    // destroy or free again.
    if (!instance || !instance->Source) continue;
    // The handle has to go before Release(), or it would still hold the template.
    instance->Source = {};
    if (!object.IsOver()) object.Destroy();
    Release();
    return true;
  }
  return false;
}

}  // namespace AssetStore
}  // namespace engine
