#include "engine/assets/asset_store.h"
#include "engine/assets/asset_tag.h"
#include "services/faults.h"

namespace engine {
namespace {

// Those of Asset, then what is found but not loaded as one.
constexpr std::array TypeNames{"Picture", "SoundClip", "Timeline", "Template", "Mesh", "Material", "TextFile", "Scene"};
constexpr size_t SceneType = std::variant_size_v<Asset>;
static_assert(TypeNames.size() == SceneType + 1);

struct Tag {
  size_t Type = 0;
  AssetTag::Reader Read;
};
std::map<std::string, Tag>& Tags() {
  static std::map<std::string, Tag> tags;
  return tags;
}

struct Entry {
  AssetInfo Info;
  size_t Type;
  std::string Path;  // below content/
  size_t Place = 0;  // in a file of <assets>
};

// What content/ holds stays for as long as the program runs. Unchanged files are not read again.
struct Shelf {
  Files::Times Files, Tables;
  std::deque<Entry> Entries;
  std::array<std::unordered_map<std::string, const Entry*>, TypeNames.size()> ByType;
};
Shelf s_shelf;
Static<std::unordered_map<const Entry*, std::optional<Asset>>> s_made;  // what somebody has asked for; none if wrong

struct Downloads {
  std::map<std::string, int64_t> Missing;  // bytes by key
  int64_t Done = 0;
};
Static<Downloads> s_downloads;

void Add(Entry entry) {
  auto& [address, name, type, labels] = entry.Info;
  name = address.substr(address.rfind('/') + 1);
  type = TypeNames[entry.Type];
  auto& added = s_shelf.Entries.emplace_back(std::move(entry));
  if (!s_shelf.ByType[added.Type].emplace(added.Info.Address, &added).second)
    Log::Error("[Assets] {}: there is another {} named {}", added.Path, added.Info.Type, added.Info.Address);
}

void AddTag(const FileElement& tag, const std::vector<std::string>& labels, const std::string& path, size_t place) {
  auto name = tag.Text("name");
  if (name.empty()) tag.At.Refuse(fmt::format("<{}> needs a name", tag.Tag));
  if (tag.Tag == "color") {
    auto colour = Rgba::Parse(tag.Text("value"));
    if (!colour) tag.At.Refuse(fmt::format("the value of {} is no colour", name));
    Rgba::Define(name, *colour);
    return;
  }
  auto known = Tags().find(tag.Tag);
  if (known == Tags().end()) tag.At.Refuse(fmt::format("<{}> is no asset", tag.Tag));
  Entry entry{{.Address = name, .Labels = labels}, known->second.Type, path, place};
  std::ranges::copy(ReadWords(tag.Text("labels")), std::back_inserter(entry.Info.Labels));
  Add(std::move(entry));
}

void AddFile(const std::string& path) {
  auto& root = ObjectFiles::RootOf(path);
  auto labels = ReadWords(root.Text("labels"));
  if (root.Tag != "assets") {
    Add({{.Address = ObjectFiles::AddressOf(path), .Labels = labels},
         root.Tag == "scene" ? SceneType : AssetIndex<Template>,
         path});
    return;
  }
  for (size_t place = 0; place < root.Children.size(); place++)
    Log::Guard("Assets", [&] { AddTag(root.Children[place], labels, path, place); });
}

TextFile ReadTextFile(const std::string& path) {
  auto data = std::make_shared<TextFileData>();
  data->Text = Files::Read(Files::ContentFolder() + "/" + path).value();
  return TextFile(data);
}

Asset ReadTag(const Entry& entry) {
  auto& tag = ObjectFiles::RootOf(entry.Path).Children.at(entry.Place);
  try {
    return Tags()[tag.Tag].Read(tag);
  } catch (const std::exception& error) {
    tag.At.Refuse(fmt::format("{}: {}", entry.Info.Address, error.what()));
  }
}

Asset Make(const Entry& entry) {
  if (entry.Type == AssetIndex<Template>) return ReadTemplate(entry.Info.Address);
  Asset asset = entry.Type == AssetIndex<TextFile> ? ReadTextFile(entry.Path) : ReadTag(entry);
  auto setAddress = [&](auto& made) {
    if constexpr (std::is_same_v<decltype(made), Material&>)
      made.Address = entry.Info.Address;
    else
      made.SetAddress(entry.Info.Address);
  };
  std::visit(setAddress, asset);
  return asset;
}

bool Fits(const AssetInfo& asset, const std::string& key) {
  return asset.Address == key || asset.Name == key || std::ranges::count(asset.Labels, key);
}

int64_t SizeOf(const std::vector<std::string>& keys) {
  int64_t size = 0;
  for (auto& [key, bytes] : s_downloads->Missing)
    if (std::ranges::count(keys, key)) size += bytes;
  return size;
}

void ThrowIfFailing(const std::string& call) {
  if (Faults::Of(call).IsFailing) throw std::runtime_error(call + " failed");
}

Task<> RunDownload(std::vector<std::string> keys) {
  constexpr int steps = 20;
  constexpr double seconds = 1;
  auto size = SizeOf(keys);
  for (int step = 0; size > 0 && step < steps; step++) {
    s_downloads->Done = size * step / steps;
    co_await Faults::Reply({.Delay = seconds / steps}, [] {});
  }
  co_await Faults::Reply(Faults::Of("Assets.Download"), [] { ThrowIfFailing("Assets.Download"); });
  s_downloads->Done = size;
  for (auto& key : keys) s_downloads->Missing.erase(key);
}

}  // namespace

const std::string& TextFile::Text() const {
  static const std::string none;
  return _data ? _data->Text : none;
}

AssetTag::AssetTag(const std::string& tag, size_t type, Reader read) { Tags()[tag] = {type, read}; }

namespace Assets {

void Open(const std::string& contentFolder) {
  auto files = Files::List(contentFolder, ".xml"), tables = Files::List(contentFolder + "/tables", ".json");
  if (files == s_shelf.Files && tables == s_shelf.Tables) return;
  s_shelf = {.Files = files, .Tables = tables};
  auto below = [&](const std::string& path) { return std::filesystem::path(path).lexically_relative(contentFolder); };
  for (auto& file : files) Log::Guard("Assets", [&] { AddFile(below(file.first)); });
  for (auto& table : tables) {
    auto path = below(table.first);
    Add({{.Address = path.stem(), .Labels = {"DataTable"}}, AssetIndex<TextFile>, path});
  }
}

std::vector<AssetInfo> Find(const std::vector<std::string>& namesOrLabels, bool isAnyEnough) {
  std::vector<AssetInfo> found;
  for (auto& entry : s_shelf.Entries) {
    auto fits = [&](auto& key) { return Fits(entry.Info, key); };
    if (isAnyEnough ? std::ranges::any_of(namesOrLabels, fits) : std::ranges::all_of(namesOrLabels, fits))
      found.push_back(entry.Info);
  }
  return found;
}

const Asset* At(size_t type, const std::string& address) {
  auto found = s_shelf.ByType[type].find(address);
  if (found == s_shelf.ByType[type].end()) return nullptr;
  auto [made, isNew] = s_made->try_emplace(found->second);
  auto& asset = made->second;  // keeps its place while others are made for it
  if (isNew) Log::Guard("Assets", [&] { asset = Make(*found->second); });
  return asset ? &*asset : nullptr;
}

Asset Loaded(size_t type, const std::string& address) {
  ThrowIfFailing("Assets.Load");
  if (auto asset = At(type, address)) return *asset;
  throw std::runtime_error(fmt::format("there is no {} named {}", TypeNames[type], address));
}

void FinishLoad(Action finish) { Faults::ReplyLater(Faults::Of("Assets.Load"), std::move(finish)); }

Answer<Asset> LoadAny(const std::string& address) {
  return Faults::Reply(Faults::Of("Assets.Load"), [=] {
    size_t type = 0;
    while (type + 1 < SceneType && !s_shelf.ByType[type].contains(address)) type++;
    return Loaded(type, address);
  });
}

Answer<int64_t> DownloadSize(const std::vector<std::string>& keys) {
  return Faults::Reply(Faults::Of("Assets.DownloadSize"), [=] {
    ThrowIfFailing("Assets.DownloadSize");
    return SizeOf(keys);
  });
}

Answer<> Download(const std::vector<std::string>& keys) { return Begin(RunDownload(keys)); }
int64_t Downloaded() { return s_downloads->Done; }

void SetMissing(const std::vector<std::string>& keys, int64_t bytes) {
  for (auto& key : keys) s_downloads->Missing[key] = bytes;
}

}  // namespace Assets
}  // namespace engine
