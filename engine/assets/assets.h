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

// Finds and loads what stands in content/. An address is unique for its type.
namespace Assets {
std::vector<AssetInfo> Find(const std::vector<std::string>& namesOrLabels, bool isAnyEnough = false);

const Asset* At(size_t type, const std::string& address);
Asset Loaded(size_t type, const std::string& address);  // throws without it
void FinishLoad(Action finish);                         // in the next frame, unless a test disturbs it

template <AssetType T>
T Get(const std::string& address) {  // empty if it is missing
  auto asset = At(AssetIndex<T>, address);
  return asset ? std::get<T>(*asset) : T();
}
template <AssetType T>
Answer<T> Load(const std::string& address) {
  Answer<T> answer;
  answer.GiveOnWait([address] { return std::get<T>(Loaded(AssetIndex<T>, address)); });
  FinishLoad([answer] { answer.Shared().Finish(); });
  return answer;
}
Answer<Asset> LoadAny(const std::string& address);

// Everything is on the device: sizes are 0 unless SetMissing says otherwise, which plays a download.
Answer<int64_t> DownloadSize(const std::vector<std::string>& keys);
Answer<> Download(const std::vector<std::string>& keys);
int64_t Downloaded();
void SetMissing(const std::vector<std::string>& keys, int64_t bytes);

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
