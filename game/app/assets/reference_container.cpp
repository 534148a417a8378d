/*
 * Loads assets by label for the containers and cuts the keys out of their names. Load keeps what
 * it has loaded in _handles, while PartOf and NumberIn turn a name into a text or a number.
 * Failures throw with the labels or the name at fault.
 */
#include "game/app/assets/reference_container.h"

#include <charconv>

void ReferenceContainer::Destroyed() {
  _handles.clear();
  AssetStore::Release();
}

const std::vector<Asset>& ReferenceContainer::Load(const AssetKeys& labels, size_t type) {
  auto locations = AssetStore::Locate(labels, MergeMode::Intersection, type);
  // Keeps assets that have all the labels and at least one of Places: two places widen the choice,
  // two labels narrow it.
  if (!Places.empty()) {
    auto there = AssetStore::Locate(Places, MergeMode::Union, type);
    std::erase_if(locations,
                  [&](auto& one) { return !std::ranges::count(there, one.InternalId, &ResourceLocation::InternalId); });
  }
  if (locations.empty())
    throw std::runtime_error(fmt::format("no {} has the labels {}", Assets::NameOfType(type), fmt::join(labels, " ")));
  // The reference is good only until the next Load, which may move the elements of _handles.
  return _handles.emplace_back(AssetStore::LoadAssets(locations).Wait());
}

std::string ReferenceContainer::PartOf(const std::string& name, ReferenceKeyPolicy policy) {
  if (policy == ReferenceKeyPolicy::UseName) return name;
  // Without an underscore, npos + 1 wraps to 0 and the whole name is the key.
  if (policy == ReferenceKeyPolicy::UseAfterLastUnderScore) return name.substr(name.rfind('_') + 1);
  auto end = name.find('_');
  if (end == std::string::npos) throw std::runtime_error(fmt::format("the name of {} needs an underscore", name));
  return name.substr(0, end);
}

int ReferenceContainer::NumberIn(const std::string& key, const std::string& name) {
  int number = 0;
  auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), number);
  // The whole key must be a number, so "12a" is refused although 12 could be read.
  if (error != std::errc() || end != key.data() + key.size())
    throw std::runtime_error(fmt::format("the name of {} needs a number in place of '{}'", name, key));
  return number;
}

void ReferenceContainer::RefuseDoubleKey(const std::string& address, const std::string& other) {
  throw std::runtime_error(fmt::format("the assets {} and {} have the same key", address, other));
}
