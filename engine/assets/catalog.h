#pragma once

namespace engine {

// An asset and the file that contains it.
struct FiledAsset {
  AssetInfo Info;
  size_t Type = 0;                      // its place in Asset, or Assets::SceneType
  std::string Path;                     // below content/
  std::vector<std::string> FileLabels;  // the labels of the file's root, which decide its bundle
};

// Files that are downloaded together.
struct Bundle {
  std::string Name;
  std::string Location;  // a web address, or one in the cloud's storage
  std::string Digest;    // of its bytes
  int64_t Size = 0;
  std::vector<FiledAsset> Assets;
};

// The assets that do not ship with the program, and where to get them.
struct Catalog {
  std::vector<Bundle> Bundles;

  static Catalog Parse(const std::string& text);  // throws if it is invalid
  std::string Text() const;
};

std::string DigestOf(const std::string& bytes);  // SHA-256, in hexadecimal digits

// What the asset store needs to know about content/.
namespace Assets {
constexpr size_t SceneType = std::variant_size_v<Asset>;  // found, but not loaded as an Asset

size_t TypeNamed(const std::string& name);  // such as "Picture"; throws if there is no such type
std::string NameOfType(size_t type);

const std::deque<FiledAsset>& All();
void Forget(const std::string& path);  // assets made from this file are made again when they are next needed
void FreeUnheld();                     // frees the assets that nobody holds
// Assets made from shipped files are kept for the next start, too, unless something was missing or came from a bundle,
// since that may have changed by then.
void ForgetAllAtRestart();
size_t CountInMemory();
}  // namespace Assets

}  // namespace engine
