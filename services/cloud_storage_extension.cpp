/*
 * Turns storage locations into download addresses and remembers them by location. The asset store
 * reaches Resolve through the provider, one location at a time, while PreWarm finds the storage
 * bundles that a set of keys depends on and resolves them ahead. Both share the Addresses map and
 * the two processing hooks, with which another resolver can make them wait.
 */
#include "services/cloud_storage_extension.h"

#include "services/bundle_server.h"

namespace engine {
namespace {

Static<CloudStorageExtension> s_extension;

// The location is taken by value, since the coroutine may go on after the caller's string is gone.
Task<std::string> Resolve(std::string location) {
  co_await Until([=] { return !s_extension->IsProcessingUrl(location); });
  if (!s_extension->Addresses.contains(location)) {
    auto address = co_await BundleServer::DownloadAddress(location);
    s_extension->Addresses[location] = address;
  }
  // Goes through the store's hook, so that whoever keeps track of the addresses hears of this one.
  auto& transform = AssetStore::Settings().InternalIdTransformFunc;
  co_return transform ? transform({.InternalId = location}) : s_extension->Addresses[location];
}

Task<bool> ResolveAll(AssetKeys keys) {
  co_await Until([] { return s_extension->IsSetUp.has_value(); });
  if (!*s_extension->IsSetUp) co_return false;
  std::set<std::string> locations;
  // Several assets can share a bundle; the set asks for each location once.
  for (auto& asset : AssetStore::Locate(keys, MergeMode::Union))
    for (auto& bundle : asset.Dependencies)
      if (CloudStorageExtension::IsStorageLocation(bundle.InternalId)) locations.insert(bundle.InternalId);
  for (auto& location : locations) try {
      if (!s_extension->IsProcessingUrl(location)) co_await Resolve(location);
    } catch (...) {
      Log::Caught("CloudStorageExtension");  // the download will ask again
    }
  // Locations skipped above are in another caller's hands, so the answer waits until those are
  // done too.
  co_await Until([] { return !s_extension->IsProcessingAnyUrl(); });
  co_return true;
}

}  // namespace

CloudStorageExtension& CloudStorageExtension::Instance() { return *s_extension; }

bool CloudStorageExtension::IsStorageLocation(const std::string& internalId) {
  return internalId.starts_with(BundleServer::StorageLocation);
}

ResourceProvider CloudStorageExtension::ProviderOf(ResourceKind kind) {
  return {kind, IsStorageLocation, [](const std::string& location) { return Begin(Resolve(location)); }};
}

std::string CloudStorageExtension::IdTransform(const ResourceLocation& location) const {
  auto address = Addresses.find(location.InternalId);
  // An unknown location is returned unchanged.
  return address == Addresses.end() ? location.InternalId : address->second;
}

Answer<bool> CloudStorageExtension::PreWarm(const AssetKeys& keys) { return Begin(ResolveAll(keys)); }

}  // namespace engine
