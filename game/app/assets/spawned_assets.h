#pragma once

#include "game/app/assets/asset_cache.h"

// Holds the assets of its labels for as long as it lives, and puts a copy of those labelled INSTANTIATE into the scene.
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

// Removes its object after a while.
class SelfDestruct : public Component {
 public:
  float Lifetime = 2;  // seconds

  void Release();
  void Started() override;
};

// Gives its object back to the asset store, however it is destroyed.
class SelfCleanup : public Component {
 public:
  void Destroyed() override { AssetStore::ReleaseInstance(Object()); }
};
