#pragma once

namespace engine {

struct AssetInfo {
  std::string Address, Name, Type;
  std::vector<std::string> Labels;
};

using Asset = std::variant<Picture, SoundClip, Timeline, Template, Mesh, Material, TextFile>;

template <class T, class... A>
constexpr size_t IndexIn(const std::variant<A...>*) {
  size_t index = 0;
  (void)((std::is_same_v<T, A> || (++index, false)) || ...);
  return index;
}
template <class T>
constexpr size_t AssetIndex = IndexIn<T>(static_cast<const Asset*>(nullptr));
template <class T>
concept AssetType = AssetIndex<T> < std::variant_size_v<Asset>;

// Finds and loads the assets in content/. An address is unique within its type. For catalogues, bundles and downloads
// see asset_store.h.
namespace Assets {
std::vector<AssetInfo> Find(const std::vector<std::string>& namesOrLabels, bool isAnyEnough = false);

// For the templates below.
const Asset* At(size_t type, const std::string& address);
Asset Loaded(size_t type, const std::string& address);  // throws if it is missing
void FinishLoad(Action finish);                         // in the next frame, unless a test disturbs it

// Loads at once. Empty if the asset is missing, or in a bundle that has not been downloaded.
template <AssetType T>
T Get(const std::string& address) {
  auto asset = At(AssetIndex<T>, address);
  return asset ? std::get<T>(*asset) : T();
}

// These load in a later frame, and fail where Get would be empty.
template <AssetType T>
Answer<T> Load(const std::string& address) {
  Answer<T> answer;
  answer.GiveOnWait([address] { return std::get<T>(Loaded(AssetIndex<T>, address)); });
  FinishLoad([answer] { answer.Shared().Finish(); });
  return answer;
}
Answer<Asset> LoadAny(const std::string& address);

void Open(const std::string& contentFolder);  // for Program
}  // namespace Assets

struct MissingAsset : std::runtime_error {
  using runtime_error::runtime_error;
};

// Files name an asset by its address.
template <AssetType T>
struct ValueForm<T> {
  static void Read(const Json& value, T& result) {
    auto address = value.is_null() ? "" : ReadText(value);
    result = Assets::Get<T>(address);
    if (!result && !address.empty()) throw MissingAsset(fmt::format("there is no asset '{}'", address));
  }
  static Json Write(const T& value) {
    if constexpr (std::is_same_v<T, Material>)
      return value.Address;
    else
      return value.Address();
  }
};

}  // namespace engine
