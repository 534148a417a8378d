#pragma once

// The cloud's shelf of bundles. It packs them from content/: content/server/bundles.json names them by label, and a
// file is in one when its root has that label and none of those that the program brings along.
namespace engine::BundleServer {

// Where its files lie: catalog.json, catalog.hash, and each bundle under its digest.
constexpr auto WebLocation = "https://assets.mugwell.invalid/";
constexpr auto StorageLocation = "storage://assets/";  // the same, reached through DownloadAddress

std::string ShippedCatalog();  // as a program built now would bring it along

// A file, or a range of it. Tests disturb "Bundles.Catalog" and "Bundles.Download".
Answer<std::string> Get(const std::string& url, int64_t from = 0, int64_t count = INT64_MAX);
std::string Unescaped(const std::string& url);

// The cloud's storage.
Answer<int> CheckDependencies();  // 0: it is available
Answer<std::string> DownloadAddress(const std::string& storageLocation);

}  // namespace engine::BundleServer
