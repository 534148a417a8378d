#pragma once

#include "engine/assets/catalog.h"

// The catalogue in use, and the bundles that have been fetched. They lie in the player's folder, each under its digest.
// Until a catalogue is in use no file counts as part of a bundle: tools and tests of the content read it as it stands.
namespace engine::BundleCache {

// The catalogue.
const Catalog* CatalogInUse();  // none before the first Use
void Use(Catalog catalog);
std::optional<std::string> StoredCatalog();  // the text of the last update
void StoreCatalog(const std::string& text);

// Bundles.
bool Has(const Bundle& bundle);                            // one that does not match its digest does not count
void Put(const Bundle& bundle, const std::string& bytes);  // all or nothing; throws unless they match the digest
void Clean();                                              // removes whatever the catalogue does not name

// The files in them, by their path below content/.
std::vector<const Bundle*> BundlesWith(const std::string& path);  // none for what the program brings along
bool IsOnDevice(const std::string& path);
std::string Read(const std::string& path);  // throws unless one of its bundles has been fetched

}  // namespace engine::BundleCache
