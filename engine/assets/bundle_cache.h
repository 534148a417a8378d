#pragma once

#include "engine/assets/catalog.h"

// The catalogue in use, and the downloaded bundles. They are in the player's folder, each named by its digest. Until a
// catalogue is in use, no file counts as part of a bundle, so tools and tests read the content directly.
namespace engine::BundleCache {

// The catalogue.
const Catalog* CatalogInUse();  // none before the first Use
void Use(Catalog catalog);
std::optional<std::string> StoredCatalog();  // the text of the last update
void StoreCatalog(const std::string& text);

// Bundles.
bool Has(const Bundle& bundle);                            // false if the bundle does not match its digest
void Put(const Bundle& bundle, const std::string& bytes);  // all or nothing; throws unless they match the digest
void Clean();                                              // removes everything that is not in the catalogue

// The files in them, by their path below content/.
std::vector<const Bundle*> BundlesWith(const std::string& path);  // none for files that ship with the program
bool IsOnDevice(const std::string& path);
std::string Read(const std::string& path);  // throws unless one of its bundles has been fetched

}  // namespace engine::BundleCache
