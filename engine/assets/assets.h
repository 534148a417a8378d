#pragma once

namespace engine {

struct AssetInfo {
  std::string Address, Name, Type;
  std::vector<std::string> Labels;
};

using Asset = std::variant<Picture, SoundClip, Timeline, Template, Mesh, Material, TextFile>;

// Finds and loads what stands in content/. An address is unique for its type.
namespace Assets {
std::vector<AssetInfo> Find(const std::vector<std::string>& namesOrLabels, bool isAnyEnough = false);
template <class T>
T Get(const std::string& address);  // empty if it is missing
Answer<Asset> LoadAny(const std::string& address);
Answer<> LoadFrame(const std::string& address, bool isKnown);  // what a load takes: a frame; fails for a missing asset
template <class T>
Task<T> LoadTask(std::string address) {
  auto asset = Get<T>(address);
  co_await LoadFrame(address, bool(asset));
  co_return asset;
}
template <class T>
Answer<T> Load(const std::string& address) {
  return Begin(LoadTask<T>(address));
}

// Everything is on the device: sizes are 0 unless SetMissing says otherwise, which plays a download.
Answer<int64_t> DownloadSize(const std::vector<std::string>& keys);
Answer<> Download(const std::vector<std::string>& keys);
int64_t Downloaded();
void SetMissing(const std::vector<std::string>& keys, int64_t bytes);

void Open(const std::string& contentFolder);  // for Program
}  // namespace Assets

}  // namespace engine
