#pragma once

// The cloud's bundles. They are packed from content/: content/server/bundles.json lists them by label. A file is in a
// bundle if its root has that label and none of the labels that ship with the program.
namespace engine::BundleServer {

// The address of its files: catalog.json, catalog.hash, and each bundle under its digest.
constexpr auto WebLocation = "https://assets.mugwell.invalid/";
constexpr auto StorageLocation = "storage://assets/";  // the same, reached through DownloadAddress

std::string ShippedCatalog();  // the catalogue that a program built now would ship with

// A file, or a range of it. Tests disturb "Bundles.Catalog" and "Bundles.Download".
Answer<std::string> Get(const std::string& url, int64_t from = 0, int64_t count = INT64_MAX);
std::string Unescaped(const std::string& url);

// The cloud's storage.
Answer<int> CheckDependencies();  // 0: it is available
Answer<std::string> DownloadAddress(const std::string& storageLocation);

}  // namespace engine::BundleServer
