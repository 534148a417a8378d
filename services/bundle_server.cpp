/*
 * Acts as the cloud that serves asset bundles, all from memory. The first request for a file packs
 * the content folder into a shelf of named files, and later ones read from that shelf, so changes
 * to the content after that go unnoticed. Requests pass through Faults and fail while the device
 * is offline; the shipped catalogue is read directly.
 */
#include "services/bundle_server.h"

#include "engine/assets/catalog.h"
#include "services/faults.h"

namespace engine::BundleServer {
namespace {

// The storage accepts an address only exactly as it gave it out, escapes included.
constexpr auto DownloadLocation = "https://storage.mugwell.invalid/o/assets%2F";

using Labels = std::vector<std::string>;
using Shelf = std::map<std::string, std::string>;  // files by name
Static<Shelf> s_shelf;

bool HasAny(const Labels& labels, const Labels& wanted) {
  return std::ranges::find_first_of(labels, wanted) != labels.end();
}

// A bundle is a JSON object with the text of each file, by path.
std::string Pack(const std::vector<FiledAsset>& assets) {
  auto files = Json::object();
  // Assets may share a path, and its file is read once. A file that cannot be read makes value()
  // throw, which ends the packing.
  for (auto& asset : assets)
    if (!files.contains(asset.Path)) files[asset.Path] = Files::Read(Files::ContentFolder() + "/" + asset.Path).value();
  return files.dump();
}

Shelf PackAll() {
  // Without a plan there are no bundles, but an empty catalogue and its hash are still made.
  auto plan = Files::ReadContent("server/bundles.json").value_or(Json::object());
  auto shipped = plan.value("Shipped", Labels());
  std::string location = plan.value("IsInStorage", false) ? StorageLocation : WebLocation;
  Shelf shelf;
  Catalog catalog;
  for (auto& label : plan.value("Bundles", Labels())) {
    Bundle bundle{.Name = label};
    for (auto& asset : Assets::All())
      if (std::ranges::count(asset.FileLabels, label) && !HasAny(asset.FileLabels, shipped))
        bundle.Assets.push_back(asset);
    if (bundle.Assets.empty()) continue;
    auto bytes = Pack(bundle.Assets);
    // The digest serves as both the name on the shelf and the end of the address, so changed
    // contents get a new address. Digest and size must be taken before the bytes are moved away.
    bundle.Digest = DigestOf(bytes);
    bundle.Size = std::ssize(bytes);
    bundle.Location = location + bundle.Digest;
    shelf[bundle.Digest] = std::move(bytes);
    catalog.Bundles.push_back(std::move(bundle));
  }
  shelf["catalog.json"] = catalog.Text();
  shelf["catalog.hash"] = DigestOf(shelf["catalog.json"]);
  return shelf;
}

const std::string& FileNamed(const std::string& name) {
  if (s_shelf->empty()) *s_shelf = PackAll();
  auto file = s_shelf->find(name);
  if (file == s_shelf->end()) throw std::runtime_error("the cloud has no " + name);
  return file->second;
}

std::string NameAt(const std::string& url, std::initializer_list<std::string_view> locations) {
  for (auto location : locations)
    if (url.starts_with(location)) return url.substr(location.size());
  throw std::runtime_error("nothing answers at " + url);
}

template <class F>
auto Ask(const std::string& call, F work) {
  auto disturbance = Faults::Of("Bundles." + call);
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing || !Device::IsOnline()) throw std::runtime_error("the cloud does not answer");
    return work();
  });
}

}  // namespace

std::string ShippedCatalog() { return FileNamed("catalog.json"); }

Answer<std::string> Get(const std::string& url, int64_t from, int64_t count) {
  // Bundles are named by digest, without an extension, so the ending tells which of the two
  // disturbances applies.
  bool isCatalog = url.ends_with(".json") || url.ends_with(".hash");
  // A count beyond the end is cut to what is left, but a start beyond the end throws. Storage
  // locations are not accepted here; DownloadAddress has to exchange them first.
  return Ask(isCatalog ? "Catalog" : "Download",
             [=] { return FileNamed(NameAt(url, {WebLocation, DownloadLocation})).substr(from, count); });
}

std::string Unescaped(const std::string& url) {
  std::string plain;
  for (size_t at = 0; at < url.size(); at++) {
    auto isDigit = [&](size_t place) { return place < url.size() && std::isxdigit(uint8_t(url[place])); };
    // An incomplete escape stays as it is: "a%2Fb" becomes "a/b", while "a%2" is unchanged. A
    // decoded download address no longer matches DownloadLocation, so Get refuses it.
    bool isEscape = url[at] == '%' && isDigit(at + 1) && isDigit(at + 2);
    plain += isEscape ? static_cast<char>(std::stoi(url.substr(at + 1, 2), nullptr, 16)) : url[at];
    if (isEscape) at += 2;
  }
  return plain;
}

Answer<int> CheckDependencies() {
  auto disturbance = Faults::Of("Bundles.CheckDependencies");
  return Faults::Reply(disturbance, [=] { return disturbance.IsFailing ? 1 : 0; });
}

Answer<std::string> DownloadAddress(const std::string& storageLocation) {
  return Ask("DownloadAddress", [=] { return DownloadLocation + NameAt(storageLocation, {StorageLocation}); });
}

}  // namespace engine::BundleServer
