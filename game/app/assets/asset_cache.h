#pragma once

#include "engine/assets/asset_store.h"

// Keeps loaded assets at hand, with a count for each of the loads that asked for it.
namespace AssetCache {

using LoadHandle = Answer<std::vector<Asset>>;  // gives the assets that this load has brought in
extern Event<> OnAssetCacheLoaded;              // a load has brought in new ones

// Taking and giving back. An asset leaves when every load that asked for it has been cleared.
LoadHandle LoadAsync(const AssetKeys& keys, MergeMode mergeMode);
void ClearCache(const LoadHandle& handle);
void GiveBack(const LoadHandle& handle);  // clears it, also one that still runs, has failed or was cleared
void ClearAllCaches();
void ReleaseSubAssets(const std::string& runtimeKey);

// For the templates below.
std::optional<Asset> Find(const std::string& runtimeKey, size_t type);
std::optional<Asset> FindSubAsset(const std::string& runtimeKey, const std::string& subAssetName, size_t type);

// Asking, at once, by address or GUID. A miss is logged and gives an empty one.
template <AssetType T>
T GetAsset(const std::string& runtimeKey) {  // "Icons[coin]" asks for a sub-asset
  return std::get<T>(Find(runtimeKey, AssetIndex<T>).value_or(T()));
}
template <AssetType T>
T GetSubAsset(const std::string& runtimeKey, const std::string& subAssetName) {
  return std::get<T>(FindSubAsset(runtimeKey, subAssetName, AssetIndex<T>).value_or(T()));
}
// The sprite that shares its address with an asset of another type.
inline Picture GetSubAssetSprite(const std::string& runtimeKey) { return GetSubAsset<Picture>(runtimeKey, runtimeKey); }

}  // namespace AssetCache
