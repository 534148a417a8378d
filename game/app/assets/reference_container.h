#pragma once

#include "engine/assets/asset_store.h"

// Which part of an asset's name is its key: 20000_Espresso, Item_Coin.
ENUM(ReferenceKeyPolicy, UseName, UseBeforeFirstUnderScore, UseAfterLastUnderScore)

// Assets by key. A missing one reads as empty.
template <class K, class T>
struct ReferenceDict : std::map<K, T> {
  const T& Get(const K& key) const {
    static const T none;
    auto found = this->find(key);
    return found == this->end() ? none : found->second;
  }
};

// Loads all assets with certain labels at once, and holds them until it is destroyed. The loaders throw if no asset has
// all the labels, or if a name does not contain a key.
class ReferenceContainer : public Component {
 public:
  void Created() final { InitializeReferences(); }
  void Destroyed() override;

  template <class K>
  static K GetKeyByKeyPolicy(const std::string& name, ReferenceKeyPolicy policy) {
    if constexpr (std::is_same_v<K, int>)
      return NumberIn(PartOf(name, policy), name);
    else
      return PartOf(name, policy);
  }

 protected:
  virtual void InitializeReferences() = 0;

  AssetKeys Places;  // if there are any, only assets with one of these labels are loaded

  template <class T>
  std::vector<T> GetAssetsByLabel(const AssetKeys& labels) {
    std::vector<T> assets;
    for (auto& asset : Load(labels, AssetIndex<T>)) assets.push_back(std::get<T>(asset));
    return assets;
  }
  template <class T>
  T GetAssetByLabel(const std::string& addressOrLabel) {
    return GetAssetsByLabel<T>({addressOrLabel}).front();
  }

  // Throws if two assets have the same key.
  template <class K, class T>
  void GetAssetDictByLabel(ReferenceDict<K, T>& dict, const AssetKeys& labels, ReferenceKeyPolicy policy) {
    dict = DictOf<K>(GetAssetsByLabel<T>(labels), policy);
  }
  // If two assets have the same two keys, the first one counts.
  template <class K, class T>
  void GetAssetDictByLabel(ReferenceDict<K, ReferenceDict<std::string, T>>& dict, const AssetKeys& labels,
                           ReferenceKeyPolicy outer, ReferenceKeyPolicy inner) {
    auto assets = GetAssetsByLabel<T>(labels);
    dict.clear();
    for (auto& asset : assets)
      dict[GetKeyByKeyPolicy<K>(asset.Name(), outer)].emplace(PartOf(asset.Name(), inner), asset);
  }

  template <class K, class T>
  static ReferenceDict<K, T> DictOf(const std::vector<T>& assets, ReferenceKeyPolicy policy) {
    ReferenceDict<K, T> dict;
    for (auto& asset : assets)
      if (auto [known, isNew] = dict.emplace(GetKeyByKeyPolicy<K>(asset.Name(), policy), asset); !isNew)
        RefuseDoubleKey(known->second.Address(), asset.Address());
    return dict;
  }

 private:
  const std::vector<Asset>& Load(const AssetKeys& labels, size_t type);
  static std::string PartOf(const std::string& name, ReferenceKeyPolicy policy);
  static int NumberIn(const std::string& key, const std::string& name);
  [[noreturn]] static void RefuseDoubleKey(const std::string& address, const std::string& other);

  std::vector<std::vector<Asset>> _handles;
};
