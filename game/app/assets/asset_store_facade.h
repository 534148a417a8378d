#pragma once

#include "engine/assets/asset_store.h"

struct AssetStoreStart {
  bool UpdateCatalogsManually = false;
  bool ReleaseUnusedCaches = false;
  AssetKeys PreDownloadKeys = {};
  engine::MergeMode MergeMode = engine::MergeMode::None;
};

// Starts the asset store.
namespace AssetStoreFacade {

// Returns false if a step has failed, and logs which one. If the check for newer catalogues fails, those on the device
// are used. If a task of the callback below fails, so does the answer.
Answer<bool> InitializeAsync(AssetStoreStart start);
// The same for a routine: if such a task fails, it keeps the message and returns false.
Task<bool> InitializeCoroutine(AssetStoreStart start);
const std::string& CoroutineErrorMsg();

// The next start calls it after updating the catalogues, and waits for the tasks that it returns.
void SetPostUpdateCatalogCallback(std::function<std::vector<Answer<>>()> callback);

}  // namespace AssetStoreFacade

// Look-ups for assets of one type.
namespace AssetStoreUtil {

const ResourceLocator* TryGetResourceLocator(const std::string& key, size_t type);  // the first one that knows the key
ResourceLocations GetAllLocations(size_t type);

}  // namespace AssetStoreUtil
