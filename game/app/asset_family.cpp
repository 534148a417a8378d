/*
 * Answers look-ups by part of a name from an index that is built the first time a combination of
 * labels and part is asked for, and is reused after that.
 */
#include "game/app/asset_family.h"

namespace {
using Keys = std::unordered_map<std::string, std::string>;  // to addresses
const Static<std::map<std::pair<std::vector<std::string>, AssetKey>, Keys>> s_families;

// For Item_Gold_Coin the first part is Item and the last is Coin. A name without an underscore is
// its own key in both cases.
std::string KeyOf(const std::string& name, AssetKey part) {
  switch (part) {
    case AssetKey::BeforeUnderscore:
      return name.substr(0, name.find('_'));
    case AssetKey::AfterUnderscore:
      return name.substr(name.rfind('_') + 1);
    default:
      return name;
  }
}
}  // namespace

std::string AssetFamily::Find(const std::vector<std::string>& labels, AssetKey part, const std::string& key) {
  auto [family, isNew] = s_families->try_emplace({labels, part});
  // If two assets share a key, try_emplace keeps the address of the first.
  if (isNew)
    for (auto& asset : Assets::Find(labels)) family->second.try_emplace(KeyOf(asset.Name, part), asset.Address);
  auto found = family->second.find(key);
  return found == family->second.end() ? "" : found->second;
}
