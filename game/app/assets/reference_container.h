#pragma once

#include "engine/assets/asset_store.h"

// Which part of an asset's name is its key: 20000_Espresso, Item_Coin.
ENUM(ReferenceKeyPolicy, UseName, UseBeforeFirstUnderScore, UseAfterLastUnderScore)

// Assets by key. One that is not there reads as empty.
template <class K, class T>
struct ReferenceDict : std::map<K, T> {
  const T& Get(const K& key) const {
    static const T none;
    auto found = this->find(key);
    return found == this->end() ? none : found->second;
  }
};

// Loads whole families of assets by label, at once, and holds them until it is destroyed. The loaders throw when no
// asset has all the labels, or a name does not give a key.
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

  AssetKeys Places;  // labels; if there are any, only what has one of them counts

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

  // Two assets with one key are refused.
  template <class K, class T>
  void GetAssetDictByLabel(ReferenceDict<K, T>& dict, const AssetKeys& labels, ReferenceKeyPolicy policy) {
    dict = DictOf<K>(GetAssetsByLabel<T>(labels), policy);
  }
  // Of two assets with the same two keys the first counts.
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
