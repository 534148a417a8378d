#pragma once

#include "game/app/assets/asset_cache.h"

// Keeps the assets with its labels loaded, and puts a copy of those labelled INSTANTIATE into the scene.
class AssetAutoSpawner : public Component {
 public:
  engine::MergeMode MergeMode = engine::MergeMode::Intersection;
  std::vector<std::string> LabelsToAutoLoad;  // the first is always AUTOLOAD

  AssetKeys GetAutoLoadKeys() const;

  void Created() override;
  void Started() override { StartRoutine(AutoLoad()); }
  void Destroyed() override;

 private:
  Task<> AutoLoad();
  Task<> AutoInstantiateCoroutine(AssetKeys autoLoadKeys);

  std::optional<AssetCache::LoadHandle> _assetCacheLoadHandle;
};
