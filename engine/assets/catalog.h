#pragma once

namespace engine {

// An asset, and the file in which it stands.
struct FiledAsset {
  AssetInfo Info;
  size_t Type = 0;                      // its place in Asset, or Assets::SceneType
  std::string Path;                     // below content/
  std::vector<std::string> FileLabels;  // those of the file's root: they decide its bundle
};

// Files that are fetched as one.
struct Bundle {
  std::string Name;
  std::string Location;  // a web address, or one in the cloud's storage
  std::string Digest;    // of its bytes
  int64_t Size = 0;
  std::vector<FiledAsset> Assets;
};

// What the program does not bring along, and where to get it.
struct Catalog {
  std::vector<Bundle> Bundles;

  static Catalog Parse(const std::string& text);  // a wrong one throws
  std::string Text() const;
};

std::string DigestOf(const std::string& bytes);  // SHA-256, in hexadecimal digits

// What the asset store needs to know of content/.
namespace Assets {
constexpr size_t SceneType = std::variant_size_v<Asset>;  // found, but not loaded as an Asset

size_t TypeNamed(const std::string& name);  // "Picture"; an unknown one throws
std::string NameOfType(size_t type);

const std::deque<FiledAsset>& All();
void Forget(const std::string& path);  // what was made of this file is made anew when it is next asked for
void FreeUnheld();                     // what nobody holds
// What is made of shipped files lasts for the next start, too. Not so once something was missing or came from a bundle:
// that may differ by then.
void ForgetAllAtRestart();
size_t CountInMemory();
}  // namespace Assets

}  // namespace engine
