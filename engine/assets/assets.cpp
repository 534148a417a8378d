/*
 * Indexes the content folder and makes assets from it on demand. Open fills the shelf with entries
 * but makes no asset; At makes one when it is first asked for and keeps the outcome, even a
 * failure, under the entry's pointer. Loaded builds on At, throws where At gives null, and marks
 * the asset so that FreeUnheld may drop it later. The shelf and the table of made assets belong
 * together: Open clears the table before it replaces the entries its keys point to.
 */
#include "engine/assets/asset_tag.h"
#include "engine/assets/bundle_cache.h"
#include "services/faults.h"

namespace engine {
namespace {

// The types of Asset, in their order, then the one that is found but not loaded as an Asset.
constexpr std::array TypeNames{"Picture", "SoundClip", "Timeline", "Template", "Mesh", "Material", "TextFile", "Scene"};
using Assets::SceneType;
// Stops the build if a type is added to Asset without a name here.
static_assert(TypeNames.size() == SceneType + 1);

using Entry = FiledAsset;

struct Tag {
  size_t Type = 0;
  AssetTag::Reader Read;
};
// A static inside the function, because AssetTag objects in other source files register themselves
// during start-up, in no fixed order among files.
std::map<std::string, Tag>& Tags() {
  static std::map<std::string, Tag> tags;
  return tags;
}

// The list of what content/ holds lasts as long as the program runs. Unchanged files are not read again.
struct Shelf {
  Files::Times Files, Tables;
  // A deque keeps its elements in place as it grows at the end, so pointers to entries stay valid
  // while files are added.
  std::deque<Entry> Entries;
  std::array<std::unordered_map<std::string, const Entry*>, TypeNames.size()> ByType;
};
Shelf s_shelf;

// An asset that has been asked for.
struct Made {
  std::optional<Asset> Value;  // none if its file has a mistake
  bool IsLoaded = false;       // then it is freed with its last holder; assets taken only by Get stay
};
std::unordered_map<const Entry*, Made> s_made;
// Set from the first request until ForgetAll has run, so that it is queued just once.
bool s_isForgettingAll = false;

void ForgetAll() {
  s_isForgettingAll = false;
  s_made.clear();
  ObjectFiles::ForgetAll();
}

void Add(Entry entry) {
  auto& [address, name, type, labels] = entry.Info;
  // Without a slash, rfind gives npos, and npos + 1 is 0: the whole address is the name.
  // Scene/Forest gives Forest.
  name = address.substr(address.rfind('/') + 1);
  type = TypeNames[entry.Type];
  auto& added = s_shelf.Entries.emplace_back(std::move(entry));
  // The first entry keeps the address. A second one stays in Entries, where Find lists it, but At
  // cannot reach it.
  if (!s_shelf.ByType[added.Type].emplace(added.Info.Address, &added).second)
    Log::Error("[Assets] {}: there is another {} named {}", added.Path, added.Info.Type, added.Info.Address);
}

void AddTag(const FileElement& tag, const std::vector<std::string>& labels, const std::string& path) {
  auto name = tag.Text("name");
  if (name.empty()) tag.At.Refuse(fmt::format("<{}> needs a name", tag.Tag));
  // A colour is defined while the folder is opened and gets no entry, so Find and At do not know
  // it.
  if (tag.Tag == "color") {
    auto colour = Rgba::Parse(tag.Text("value"));
    if (!colour) tag.At.Refuse(fmt::format("the value of {} is no colour", name));
    Rgba::Define(name, *colour);
    return;
  }
  auto known = Tags().find(tag.Tag);
  if (known == Tags().end()) tag.At.Refuse(fmt::format("<{}> is no asset", tag.Tag));
  // The labels go in twice: Info.Labels gains the tag's own in the next step, FileLabels keeps the
  // root's alone.
  Entry entry{{.Address = name, .Labels = labels}, known->second.Type, path, labels};
  std::ranges::copy(ReadWords(tag.Text("labels")), std::back_inserter(entry.Info.Labels));
  Add(std::move(entry));
}

void AddFile(const std::string& path) {
  auto& root = ObjectFiles::RootOf(path);
  auto labels = ReadWords(root.Text("labels"));
  if (root.Tag != "assets") {
    Add({{.Address = ObjectFiles::AddressOf(path), .Labels = labels},
         root.Tag == "scene" ? SceneType : AssetIndex<Template>,
         path,
         labels});
    return;
  }
  // Guarded one by one, so that a mistake in one tag does not keep out the rest of the file.
  for (auto& tag : root.Children) Log::Guard("Assets", [&] { AddTag(tag, labels, path); });
}

TextFile ReadTextFile(const std::string& path) {
  auto data = std::make_shared<TextFileData>();
  data->Text = BundleCache::Read(path);
  return TextFile(data);
}

const FileElement& TagOf(const Entry& entry) {
  auto& root = ObjectFiles::RootOf(entry.Path);
  for (auto& tag : root.Children) {
    auto name = tag.Find("name");
    if (!name || name->Value != entry.Info.Address) continue;
    // An address is unique only within its type, so a picture and a sound clip in one file may
    // share it; the type decides.
    if (auto known = Tags().find(tag.Tag); known != Tags().end() && known->second.Type == entry.Type) return tag;
  }
  root.At.Refuse("there is no " + entry.Info.Address);  // the bundle may be older than the catalogue
}

Asset ReadTag(const Entry& entry) {
  auto& tag = TagOf(entry);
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

// The table of made assets holds one handle itself, so only a count above 1 means that somebody
// else has the asset.
bool IsHeld(const Asset& asset) {
  auto isShared = [](auto& handle) {
    if constexpr (std::is_same_v<decltype(handle), const Material&>)
      return false;  // each holder has a copy of its own
    else
      return handle.Data().use_count() > 1;
  };
  return std::visit(isShared, asset);
}

const Entry* EntryAt(size_t type, const std::string& address) {
  auto found = s_shelf.ByType[type].find(address);
  return found == s_shelf.ByType[type].end() ? nullptr : found->second;
}

void ThrowIfFailing(const std::string& call) {
  if (Faults::Of(call).IsFailing) throw std::runtime_error(call + " failed");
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
  ForgetAll();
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
    // With no keys, all_of holds for each entry and any_of for none, so an empty list finds
    // everything or nothing.
    if (isAnyEnough ? std::ranges::any_of(namesOrLabels, fits) : std::ranges::all_of(namesOrLabels, fits))
      found.push_back(entry.Info);
  }
  return found;
}

const Asset* At(size_t type, const std::string& address) {
  auto entry = EntryAt(type, address);
  if (!entry) return nullptr;
  // Leaves before anything is added to the table, so that a later call can succeed once the bundle
  // has arrived.
  if (!s_made.contains(entry) && !BundleCache::IsOnDevice(entry->Path)) {
    Log::Warning("[Assets] {} is in a bundle that has not been fetched", address);
    return nullptr;
  }
  auto [made, isNew] = s_made.try_emplace(entry);
  auto& asset = made->second.Value;  // the reference stays valid while this asset makes others
  // The entry is in the table before Make runs, so an asset that asks At for itself on the way
  // gets null instead of endless recursion. After a failure the value stays empty, and later calls
  // return null without trying again until the asset is forgotten.
  if (isNew) {
    Log::Guard("Assets", [&] { asset = Make(*entry); });
    if (!asset) ForgetAllAtRestart();
  }
  return asset ? &*asset : nullptr;
}

Asset Loaded(size_t type, const std::string& address) {
  ThrowIfFailing("Assets.Load");
  auto entry = EntryAt(type, address);
  if (!entry) throw std::runtime_error(fmt::format("there is no {} named {}", TypeNames[type], address));
  if (!BundleCache::IsOnDevice(entry->Path))
    throw std::runtime_error(fmt::format("{} is in a bundle that has not been fetched", entry->Path));
  auto asset = At(type, address);
  if (!asset) throw std::runtime_error(fmt::format("the {} {} cannot be read", TypeNames[type], address));
  s_made.at(entry).IsLoaded = true;
  return *asset;
}

void FinishLoad(Action finish) { Faults::ReplyLater(Faults::Of("Assets.Load"), std::move(finish)); }

Answer<Asset> LoadAny(const std::string& address) {
  return Faults::Reply(Faults::Of("Assets.Load"), [=] {
    // Tries the types in the order of Asset. The loop stops at 6, the last, without testing it,
    // and Loaded throws if the address is missing there too.
    size_t type = 0;
    while (type + 1 < SceneType && !s_shelf.ByType[type].contains(address)) type++;
    return Loaded(type, address);
  });
}

size_t TypeNamed(const std::string& name) {
  auto type = std::ranges::find(TypeNames, name);
  if (type == TypeNames.end()) throw std::runtime_error("there is no type of asset called " + name);
  return type - TypeNames.begin();
}

std::string NameOfType(size_t type) { return TypeNames.at(type); }
const std::deque<FiledAsset>& All() { return s_shelf.Entries; }

void Forget(const std::string& path) {
  std::erase_if(s_made, [&](auto& made) { return made.first->Path == path; });
  ObjectFiles::Forget(path);
}

void ForgetAllAtRestart() {
  if (!std::exchange(s_isForgettingAll, true)) Statics::Add(ForgetAll);
}

void FreeUnheld() {
  // IsLoaded is tested first: it is set only once there is a value, so Value is not dereferenced
  // while empty.
  auto isUnheld = [](auto& made) { return made.second.IsLoaded && !IsHeld(*made.second.Value); };
  while (std::erase_if(s_made, isUnheld) > 0) continue;  // a template may have been the last to hold a picture
}

size_t CountInMemory() { return s_made.size(); }

}  // namespace Assets
}  // namespace engine
