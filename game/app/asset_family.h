#pragma once

// Assets of one kind carry a label, and their names say which one each is: 20000_Espresso, Item_Coin.
ENUM(AssetKey, Name, BeforeUnderscore, AfterUnderscore)

namespace AssetFamily {

// The address of the one that is called so, or empty. An asset must have every label.
std::string Find(const std::vector<std::string>& labels, AssetKey part, const std::string& key);

template <class T>
T Get(const std::vector<std::string>& labels, AssetKey part, const std::string& key) {
  auto address = Find(labels, part, key);
  return address.empty() ? T() : Assets::Get<T>(address);
}

}  // namespace AssetFamily
