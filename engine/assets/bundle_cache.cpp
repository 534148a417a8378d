/*
 * Decides whether a content file ships with the program or comes from downloaded bundles, and
 * reads it from the right place. Use builds the map from paths to bundles that the lookups rely
 * on; a path missing from it is read from the content folder. Has compares a stored bundle with
 * its digest and remembers the answer, which Put and Clean keep up to date.
 */
#include "engine/assets/bundle_cache.h"

namespace engine::BundleCache {
namespace {

struct State {
  std::optional<Catalog> InUse;
  // The pointers lead into the Bundles of InUse, so this map has to be rebuilt whenever the
  // catalogue is replaced.
  std::unordered_map<std::string, std::vector<const Bundle*>> ByPath;
  std::map<std::string, bool> IsSound;  // by digest: each bundle is checked once per run
};
Static<State> s_state;

std::string Folder() { return Files::Folder() + "/assets/bundles"; }
std::string FileOf(const Bundle& bundle) { return Folder() + "/" + bundle.Digest; }
std::string CatalogFile() { return Files::Folder() + "/assets/catalog.json"; }

const Bundle* FetchedOf(const std::vector<const Bundle*>& bundles) {
  auto fetched = std::ranges::find_if(bundles, [](auto bundle) { return Has(*bundle); });
  return fetched == bundles.end() ? nullptr : *fetched;
}

void ForgetBundledFiles() {
  for (auto& [path, bundles] : s_state->ByPath) Assets::Forget(path);
}

}  // namespace

const Catalog* CatalogInUse() { return s_state->InUse ? &*s_state->InUse : nullptr; }

void Use(Catalog catalog) {
  // Done twice because the map changes in between: here for the files of the old catalogue, at the
  // end for those of the new one.
  ForgetBundledFiles();
  s_state->ByPath.clear();
  s_state->InUse = std::move(catalog);
  for (auto& bundle : s_state->InUse->Bundles)
    for (auto& asset : bundle.Assets) {
      // One file may hold several assets. Bundles are gone through one after the other, so a look
      // at the last pointer is enough to list each bundle once.
      auto& bundles = s_state->ByPath[asset.Path];
      if (bundles.empty() || bundles.back() != &bundle) bundles.push_back(&bundle);
    }
  ForgetBundledFiles();
}

std::optional<std::string> StoredCatalog() { return Files::Read(CatalogFile()); }
void StoreCatalog(const std::string& text) { Files::Write(CatalogFile(), text); }

bool Has(const Bundle& bundle) {
  auto [known, isNew] = s_state->IsSound.try_emplace(bundle.Digest);
  if (isNew) {
    // A missing file counts as unsound, and that answer is remembered too, until Put stores the
    // bundle.
    auto bytes = Files::Read(FileOf(bundle));
    known->second = bytes && DigestOf(*bytes) == bundle.Digest;
  }
  return known->second;
}

void Put(const Bundle& bundle, const std::string& bytes) {
  if (DigestOf(bytes) != bundle.Digest)
    throw std::runtime_error(fmt::format("the bundle {} does not match its digest", bundle.Name));
  Files::Write(FileOf(bundle), bytes);
  s_state->IsSound[bundle.Digest] = true;
}

void Clean() {
  if (!s_state->InUse || !std::filesystem::is_directory(Folder())) return;
  // Lists the folder in full first, so that removing files does not disturb a running iterator.
  std::vector<std::filesystem::path> files(std::filesystem::directory_iterator(Folder()), {});
  for (auto& file : files) {
    auto name = file.filename().string();
    if (std::ranges::count(s_state->InUse->Bundles, name, &Bundle::Digest)) continue;
    std::filesystem::remove_all(file);
    s_state->IsSound.erase(name);
  }
}

std::vector<const Bundle*> BundlesWith(const std::string& path) {
  auto found = s_state->ByPath.find(path);
  return found == s_state->ByPath.end() ? std::vector<const Bundle*>() : found->second;
}

bool IsOnDevice(const std::string& path) {
  auto bundles = BundlesWith(path);
  if (bundles.empty()) return true;
  // Even a yes depends on a download, so what is made from this file must not outlast a restart.
  Assets::ForgetAllAtRestart();
  return FetchedOf(bundles);
}

std::string Read(const std::string& path) {
  auto bundles = BundlesWith(path);
  if (bundles.empty()) {
    if (auto text = Files::Read(Files::ContentFolder() + "/" + path)) return *text;
    throw std::runtime_error(fmt::format("{} is missing", path));
  }
  Assets::ForgetAllAtRestart();
  auto fetched = FetchedOf(bundles);
  auto bytes = fetched ? Files::Read(FileOf(*fetched)) : std::nullopt;
  if (!bytes)
    throw std::runtime_error(fmt::format("{} is in the bundle {}, which has not been fetched", path, bundles[0]->Name));
  // A bundle is a JSON object that maps paths to the text of files; at throws if the path is not
  // in it.
  return Json::parse(*bytes).at(path);
}

}  // namespace engine::BundleCache
