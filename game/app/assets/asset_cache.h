#pragma once

#include "engine/assets/asset_store.h"

// Keeps loaded assets in memory, and counts the loads that use each of them.
namespace AssetCache {

using LoadHandle = Answer<std::vector<Asset>>;  // gives the assets that this load has added
extern Event<> OnAssetCacheLoaded;              // raised when a load has added assets

// Loading and releasing. An asset is released when every load that requested it has been cleared.
LoadHandle LoadAsync(const AssetKeys& keys, MergeMode mergeMode);
void ClearCache(const LoadHandle& handle);
void GiveBack(const LoadHandle& handle);  // also for a load that still runs, has failed or was cleared
void ClearAllCaches();
void ReleaseSubAssets(const std::string& runtimeKey);

// For the templates below.
std::optional<Asset> Find(const std::string& runtimeKey, size_t type);
std::optional<Asset> FindSubAsset(const std::string& runtimeKey, const std::string& subAssetName, size_t type);

// These return a cached asset by address or GUID. A missing one is logged and returned as empty.
template <AssetType T>
T GetAsset(const std::string& runtimeKey) {  // "Icons[coin]" finds a sub-asset
  return std::get<T>(Find(runtimeKey, AssetIndex<T>).value_or(T()));
}
template <AssetType T>
T GetSubAsset(const std::string& runtimeKey, const std::string& subAssetName) {
  return std::get<T>(FindSubAsset(runtimeKey, subAssetName, AssetIndex<T>).value_or(T()));
}
// The sprite that shares its address with an asset of another type.
inline Picture GetSubAssetSprite(const std::string& runtimeKey) { return GetSubAsset<Picture>(runtimeKey, runtimeKey); }

}  // namespace AssetCache
