/*
 * Loads what matches the labels through AssetCache, spawns the templates among it, and gives the
 * load back when the component is destroyed. The key list is made once in AutoLoad and used for
 * both loading and spawning, so that both work on the same selection.
 */
#include "game/app/assets/asset_auto_spawner.h"

#include "game/app/assets/asset_label.h"

FIELDS(AssetAutoSpawner, MergeMode, LabelsToAutoLoad)

AssetKeys AssetAutoSpawner::GetAutoLoadKeys() const {
  AssetKeys keys;
  for (auto& label : LabelsToAutoLoad)
    if (!std::ranges::count(keys, label)) keys.push_back(label);
  return keys;
}

void AssetAutoSpawner::Created() {
  if (LabelsToAutoLoad.empty() || LabelsToAutoLoad.front() != AssetLabel::AutoLoad)
    LabelsToAutoLoad.insert(LabelsToAutoLoad.begin(), AssetLabel::AutoLoad);
}

void AssetAutoSpawner::Destroyed() {
  // The handle is empty if AutoLoad has not begun. GiveBack also accepts a load that is still
  // running.
  if (_assetCacheLoadHandle) AssetCache::GiveBack(*_assetCacheLoadHandle);
}

Task<> AssetAutoSpawner::AutoLoad() {
  auto keys = GetAutoLoadKeys();
  _assetCacheLoadHandle = AssetCache::LoadAsync(keys, MergeMode);
  try {
    co_await *_assetCacheLoadHandle;
  } catch (const std::exception&) {
    Log::Error("AutoLoad failed for keys: {} with {}", fmt::join(keys, ", "), EnumName(MergeMode));
    co_return;
  }
  co_await AutoInstantiateCoroutine(keys);
}

// Whatever the merge mode, it copies only assets that it has loaded and that are labelled INSTANTIATE.
Task<> AssetAutoSpawner::AutoInstantiateCoroutine(AssetKeys autoLoadKeys) {
  // The handle gives just the newly added assets, so the locations are asked for again to include
  // those that were cached before.
  auto loaded = co_await AssetStore::LoadResourceLocations(autoLoadKeys, MergeMode);
  for (auto& location : AssetStore::Locate({AssetLabel::Instantiate}, engine::MergeMode::None)) {
    if (!std::ranges::count(loaded, location.InternalId, &ResourceLocation::InternalId)) continue;
    // A labelled asset that is not cached as a Template comes back empty and is passed over.
    if (auto source = AssetCache::GetAsset<Template>(location.PrimaryKey)) source.Spawn();
  }
}
