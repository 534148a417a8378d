#pragma once

#include "engine/assets/asset_store.h"

namespace engine {

// Lets the asset store fetch from the cloud's storage, whose locations must first be turned into download addresses.
struct CloudStorageExtension {
  static CloudStorageExtension& Instance();

  std::map<std::string, std::string> Addresses;  // by storage location
  std::optional<bool> IsSetUp;                   // pre-warms wait for this, and give up when it is false
  // Tell of locations that somebody else is resolving: one of them, or any.
  std::function<bool(const std::string& location)> IsProcessingUrl = [](auto&) { return false; };
  std::function<bool()> IsProcessingAnyUrl = [] { return false; };

  static bool IsStorageLocation(const std::string& internalId);
  static ResourceProvider ProviderOf(ResourceKind kind);
  std::string IdTransform(const ResourceLocation& location) const;  // its download address, where that is known
  static Answer<bool> PreWarm(const AssetKeys& keys);               // resolves the addresses that the keys need
};

}  // namespace engine
