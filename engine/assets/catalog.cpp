/*
 * Turns a catalogue into JSON text and back, and computes the digests that name and check bundles.
 * Text leaves out what ReadAsset can derive, the asset's short name and the index of its type;
 * FileLabels are not written either and come back empty.
 */
#include "engine/assets/catalog.h"

#include <openssl/sha.h>

namespace engine {
namespace {

Json Written(const FiledAsset& asset) {
  return {
      {"Address", asset.Info.Address}, {"Type", asset.Info.Type}, {"Labels", asset.Info.Labels}, {"File", asset.Path}};
}

FiledAsset ReadAsset(const Json& written) {
  FiledAsset asset{.Path = written.at("File")};
  asset.Info.Address = written.at("Address");
  asset.Info.Name = asset.Info.Address.substr(asset.Info.Address.rfind('/') + 1);
  asset.Info.Type = written.at("Type");
  asset.Info.Labels = written.at("Labels").get<std::vector<std::string>>();
  asset.Type = Assets::TypeNamed(asset.Info.Type);
  return asset;
}

// SHA-256 gives 32 bytes, hence 64 characters. Capitals are refused: DigestOf writes small
// letters, and digests are compared as text.
bool IsDigest(const std::string& text) {
  return text.size() == 2 * SHA256_DIGEST_LENGTH && text.find_first_not_of("0123456789abcdef") == std::string::npos;
}

}  // namespace

Catalog Catalog::Parse(const std::string& text) {
  Catalog catalog;
  auto document = Json::parse(text);
  for (auto& written : document.at("Bundles")) {
    Bundle bundle{written.at("Name"), written.at("Location"), written.at("Digest"), written.at("Size")};
    // The digest becomes the name of a file.
    if (!IsDigest(bundle.Digest) || bundle.Size <= 0) throw std::runtime_error("wrong bundle " + bundle.Name);
    // An unknown type or a missing key throws, so a catalogue is read whole or not at all.
    for (auto& asset : written.at("Assets")) bundle.Assets.push_back(ReadAsset(asset));
    catalog.Bundles.push_back(std::move(bundle));
  }
  return catalog;
}

std::string Catalog::Text() const {
  auto bundles = Json::array();
  for (auto& bundle : Bundles) {
    auto assets = Json::array();
    for (auto& asset : bundle.Assets) assets.push_back(Written(asset));
    bundles.push_back({{"Name", bundle.Name},
                       {"Location", bundle.Location},
                       {"Digest", bundle.Digest},
                       {"Size", bundle.Size},
                       {"Assets", assets}});
  }
  return Json{{"Bundles", bundles}}.dump();
}

std::string DigestOf(const std::string& bytes) {
  std::array<unsigned char, SHA256_DIGEST_LENGTH> digest;
  SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest.data());
  // Each byte takes two digits, so 10 becomes 0a and the length stays the same.
  return fmt::format("{:02x}", fmt::join(digest, ""));
}

}  // namespace engine
