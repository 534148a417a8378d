#pragma once

#include "engine/assets/catalog.h"

namespace engine {

// How several keys combine: only the first one counts, any of them may match, or all of them must match.
ENUM(MergeMode, None, Union, Intersection)
ENUM(ResourceKind, Asset, Bundle, Catalog, Hash)

// A key is an address, a label or a GUID. A scene's address is "Scene/" and its name; an asset called "Icons[coin]" is
// a sub-asset of "Icons".
using AssetKeys = std::vector<std::string>;

// Names an asset by its GUID, and serves as a key.
struct AssetReference {
  std::string AssetGUID, SubObjectName;
  operator std::string() const { return SubObjectName.empty() ? AssetGUID : AssetGUID + "[" + SubObjectName + "]"; }
};

// Where something can be loaded from.
struct ResourceLocation {
  ResourceKind Kind = ResourceKind::Asset;
  std::string PrimaryKey;  // the address of an asset, the name of a bundle
  std::string InternalId;  // its place on the device, in the web or in the cloud's storage
  size_t ResourceType = 0;
  std::vector<ResourceLocation> Dependencies;  // the bundles that hold it; one of them is enough

  std::string Name() const { return PrimaryKey.substr(PrimaryKey.rfind('/') + 1); }
  std::string Guid() const;
};
using ResourceLocations = std::vector<ResourceLocation>;

// Looks keys up in one catalogue.
class ResourceLocator {
 public:
  explicit ResourceLocator(std::string id) : Id(std::move(id)) {}
  std::string Id;

  void Add(ResourceLocation location, const std::vector<std::string>& labels);
  AssetKeys Keys() const;  // its addresses and labels
  ResourceLocations Locate(const std::string& key, std::optional<size_t> type = {}) const;

 private:
  ResourceLocations _locations;
  std::unordered_map<std::string, std::vector<size_t>> _byKey;
};

// Finds the web address of an asset whose location is not a web address itself.
struct ResourceProvider {
  ResourceKind Kind;
  std::function<bool(const std::string& internalId)> CanProvide;
  std::function<Answer<std::string>(const std::string& internalId)> AddressOf;
};

struct AssetWebRequest {
  std::string Url;
};

// Where the store downloads from, and how.
struct AssetStoreSettings {
  std::string CatalogLocation;  // of catalog.json and catalog.hash, with the last slash
  std::vector<ResourceProvider> ResourceProviders;
  std::function<std::string(const ResourceLocation&)> InternalIdTransformFunc;
  std::function<void(AssetWebRequest&)> WebRequestOverride;
};

struct DownloadStatus {
  int64_t TotalBytes = 0, DownloadedBytes = 0;
};
struct AssetDownload {
  Answer<> Done;
  std::shared_ptr<const DownloadStatus> Status;
};

// Loads assets by key, both those that ship with the program and those in bundles, which it downloads. If something
// goes wrong, the answer fails. An asset stays in memory as long as anybody holds it.
namespace AssetStore {

AssetStoreSettings& Settings();

// Catalogues: the stored one is in use until it is updated.
Answer<> Initialize();
Answer<std::vector<std::string>> CheckForCatalogUpdates();  // the ids of the catalogues that have an update
Answer<> UpdateCatalogs(const std::vector<std::string>& ids);
Answer<> CleanBundleCache();

// Finding assets.
const std::vector<ResourceLocator>& ResourceLocators();
ResourceLocations Locate(const AssetKeys& keys, MergeMode mode, std::optional<size_t> type = {});
Answer<ResourceLocations> LoadResourceLocations(const AssetKeys& keys, MergeMode mode);

// Downloading the bundles that keys need and the device does not have yet.
Answer<int64_t> GetDownloadSize(const AssetKeys& keys);
AssetDownload DownloadDependencies(const AssetKeys& keys, MergeMode mode);

// Loading assets. Scenes among the locations are skipped.
Answer<std::vector<Asset>> LoadAssets(const ResourceLocations& locations);
Answer<> LoadScene(const std::string& key, bool isAdditional);
void Prepare(const AssetKeys& keys);  // reads the shipped assets for these keys now, so that loading them later is fast
void Release();  // call this after letting go of assets: those that nobody holds by the next frame are freed

// Copies of templates. Each copy keeps its template in memory.
Answer<Ref<SceneObject>> Instantiate(const std::string& key, SceneObject* parent = {});
bool ReleaseInstance(SceneObject& object);  // destroys it; false if Instantiate did not make it

}  // namespace AssetStore
}  // namespace engine
