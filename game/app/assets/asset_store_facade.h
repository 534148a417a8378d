#pragma once

#include "engine/assets/asset_store.h"

struct AssetStoreStart {
  bool UpdateCatalogsManually = false;
  bool ReleaseUnusedCaches = false;
  AssetKeys PreDownloadKeys = {};
  engine::MergeMode MergeMode = engine::MergeMode::None;
};

// Brings the asset store into service.
namespace AssetStoreFacade {

// False when a step has failed, which the log names. Without an answer to whether there are newer catalogues, those on
// the device do. A failed task of the callback below fails the answer.
Answer<bool> InitializeAsync(AssetStoreStart start);
// The same for a routine: such a failure is kept as a message and answers false.
Task<bool> InitializeCoroutine(AssetStoreStart start);
const std::string& CoroutineErrorMsg();

// The next start calls it once the catalogues are up to date, and waits for what it has begun.
void SetPostUpdateCatalogCallback(std::function<std::vector<Answer<>>()> callback);

}  // namespace AssetStoreFacade

// Look-ups for assets of one type.
namespace AssetStoreUtil {

const ResourceLocator* TryGetResourceLocator(const std::string& key, size_t type);  // the first that knows the key
ResourceLocations GetAllLocations(size_t type);

}  // namespace AssetStoreUtil
