#pragma once

#include "engine/assets/asset_store.h"

// Starts an asset store whose bundles are in the cloud's storage. Only the developer tools use it, not the boot.
namespace CloudAssetStoreInitializer {

Answer<bool> ExecuteTask(const AssetKeys& prewarmKeys, const AssetKeys& preDownloadKeys);
Answer<bool> ExecuteTask(const AssetKeys& keys);
Task<bool> ExecuteCoroutine(AssetKeys prewarmKeys, AssetKeys preDownloadKeys);  // returns false for any failure
Task<bool> ExecuteCoroutine(AssetKeys keys);

}  // namespace CloudAssetStoreInitializer

// Installs the cloud's storage in the asset store.
namespace CloudAssetStoreSettings {

// Runs once, and pre-warms the keys. Returns false if the cloud is not available; then it can be called again.
Answer<bool> ApplyTask(const AssetKeys& keys);
void ApplyStorageSettings();
std::vector<Answer<>> GetPostUpdateCatalogTasks();  // resolve every storage location that the catalogues name

}  // namespace CloudAssetStoreSettings

// Turns storage locations into download addresses, two per frame, and keeps the addresses exactly as they were given.
namespace CloudAssetStoreCacheExtensions {

// The hooks of the asset store.
std::string IdTransformFunc(const ResourceLocation& location);
void GetWebRequestFunc(AssetWebRequest& request);

// Resolving. A failure is logged and leaves the location as it was.
void CacheStorageUrl(const std::string& gsUrl);
Answer<> GetStorageUrlTask(const std::string& gsUrl);
bool IsProcessingUrl();
bool IsProcessingUrl(const std::string& gsUrl);

std::string GetOriginalStorageUrl(const std::string& storageUrl);  // with the escapes that a web request has dropped

}  // namespace CloudAssetStoreCacheExtensions
