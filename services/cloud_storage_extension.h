#pragma once

#include "engine/assets/asset_store.h"

namespace engine {

// Lets the asset store download from the cloud's storage, whose locations must first be turned into download addresses.
struct CloudStorageExtension {
  static CloudStorageExtension& Instance();

  std::map<std::string, std::string> Addresses;  // by storage location
  std::optional<bool> IsSetUp;                   // PreWarm waits for this, and gives up if it is false
  // Whether another caller is already resolving this location, or any location.
  std::function<bool(const std::string& location)> IsProcessingUrl = [](auto&) { return false; };
  std::function<bool()> IsProcessingAnyUrl = [] { return false; };

  static bool IsStorageLocation(const std::string& internalId);
  static ResourceProvider ProviderOf(ResourceKind kind);
  std::string IdTransform(const ResourceLocation& location) const;  // its download address, if known
  static Answer<bool> PreWarm(const AssetKeys& keys);  // looks up the download addresses that the keys need
};

}  // namespace engine
