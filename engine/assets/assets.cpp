#include "engine/assets/asset_file.h"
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
  std::function<Asset()> Read;
  std::optional<Asset> Made;  // when somebody first asks for it
};

// What content/ holds stays for as long as the program runs. Unchanged files are not read again.
struct Shelf {
  Files::Times Files, Tables;
  std::deque<Entry> Entries;
  std::array<std::unordered_map<std::string, Entry*>, TypeNames.size()> ByType;
};
Shelf s_shelf;

struct Downloads {
  std::map<std::string, int64_t> Missing;  // bytes by key
  int64_t Done = 0;
};
Static<Downloads> s_downloads;

void Add(const std::string& address, size_t type, std::vector<std::string> labels, std::function<Asset()> read) {
  auto name = address.substr(address.rfind('/') + 1);
  auto& entry = s_shelf.Entries.emplace_back(AssetInfo{address, name, TypeNames[type], std::move(labels)}, read);
  if (!s_shelf.ByType[type].emplace(address, &entry).second)
    throw std::runtime_error(fmt::format("there are two of the type {} named {}", TypeNames[type], address));
}

std::vector<std::string> LabelsOf(const pugi::xml_node& node) { return ReadWords(node.attribute("labels").value()); }

void AddTag(const std::shared_ptr<AssetFile>& file, const pugi::xml_node& node) {
  std::string name = node.attribute("name").value();
  if (name.empty()) file->Refuse(node, "it needs a name");
  if (node.name() == std::string("color")) {
    auto colour = Rgba::Parse(node.attribute("value").value());
    if (!colour) file->Refuse(node, "its value is no colour");
    return Rgba::Define(name, *colour);
  }
  auto tag = Tags().find(node.name());
  if (tag == Tags().end()) file->Refuse(node, "no asset is made of it");
  auto labels = LabelsOf(file->Root());
  std::ranges::copy(LabelsOf(node), std::back_inserter(labels));
  Add(name, tag->second.Type, std::move(labels), [=, read = tag->second.Read] {
    try {
      return read(*file, node);
    } catch (const std::exception& error) {
      file->Refuse(node, error.what());
    }
  });
}

void AddFile(const std::string& path) {
  auto file = std::make_shared<AssetFile>(path);
  std::string root = file->Root().name();
  if (root == "assets")
    for (auto node : file->Root().children()) Log::Guard("Assets", [&] { AddTag(file, node); });
  else if (std::string address = std::filesystem::path(path).stem(); root == "scene")
    Add(address, SceneType, LabelsOf(file->Root()), [] { return Template(); });
  else
    Add(address, AssetIndex<Template>, LabelsOf(file->Root()), [=] { return ReadTemplate(address); });
}

TextFile ReadTextFile(const std::string& path) {
  auto data = std::make_shared<TextFileData>();
  data->Text = Files::Read(path).value_or("");
  return TextFile(data);
}

template <class T>
void SetAddress(T& asset, const std::string& address) {
  if constexpr (std::is_same_v<T, Material>)
    asset.Address = address;
  else
    asset.SetAddress(address);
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

AssetTag::AssetTag(const std::string& tag, size_t type, Reader read) { Tags()[tag] = {type, std::move(read)}; }

namespace Assets {

void Open(const std::string& contentFolder) {
  auto files = Files::List(contentFolder, ".xml"), tables = Files::List(contentFolder + "/tables", ".json");
  if (files == s_shelf.Files && tables == s_shelf.Tables) return;
  s_shelf = {.Files = files, .Tables = tables};
  for (auto& file : files) Log::Guard("Assets", [&] { AddFile(file.first); });
  for (auto& table : tables)
    Add(std::filesystem::path(table.first).stem(), AssetIndex<TextFile>, {"DataTable"},
        [path = table.first] { return ReadTextFile(path); });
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
  auto& entry = *found->second;
  if (auto read = std::exchange(entry.Read, nullptr))
    Log::Guard("Assets", [&] {
      auto asset = read();
      std::visit([&](auto& made) { SetAddress(made, address); }, asset);
      entry.Made = std::move(asset);
    });
  return entry.Made ? &*entry.Made : nullptr;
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
