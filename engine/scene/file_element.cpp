/*
 * Reads XML files into trees of elements and unpacks the templates they use. FileAt parses a file
 * once, notes its named templates and keeps it in s_files. Filled copies a tree and puts a copy of
 * the template in place of each <use>: FindTemplate finds the source, CopyOf unpacks it, FillIn
 * sets the parameters, and Change lays the use's own attributes and children over it. BeingUsed
 * lists the templates being copied, which stops one that contains itself. Elements are handed out
 * by pointer and reference, so forgotten files stay in memory until ForgetAll.
 */
#include "engine/scene/file_element.h"

#include <pugixml.hpp>

#include "engine/assets/bundle_cache.h"

namespace engine {

// Always throws, so callers go on without handling the refused case.
void FilePlace::Refuse(const std::string& problem) const {
  throw std::runtime_error(fmt::format("{}: {}", Text(), problem));
}

const FileElement::Attribute* FileElement::Find(std::string_view name) const {
  auto attribute = std::ranges::find(Attributes, name, &Attribute::Name);
  return attribute == Attributes.end() ? nullptr : &*attribute;
}

std::string FileElement::Text(std::string_view name) const {
  auto attribute = Find(name);
  return attribute ? attribute->Value : "";
}

namespace {

constexpr auto SharedTemplates = "windows/style.xml";

// Templates points into Root, so the map must be cleared or rebuilt whenever the children of Root
// are replaced.
struct ObjectFile {
  FileElement Root;                                     // as written in the file
  std::map<std::string, const FileElement*> Templates;  // those inside it, at any depth
};

struct KnownFiles {
  std::map<std::string, std::unique_ptr<ObjectFile>> ByPath;
  std::vector<std::unique_ptr<ObjectFile>> Forgotten;  // templates made from them may still be in use
  std::vector<const FileElement*> BeingUsed;           // templates that are being copied, one inside another
  std::map<std::string, std::string> LayoutPaths;      // by address
};
KnownFiles s_files;

// Finds a layout by the name of its file, in whichever feature's folder that is. Empty if there is none.
std::string LayoutPath(const std::string& address) {
  auto& paths = s_files.LayoutPaths;
  // Filled at the first search. If two features have a layout of the same name, the first path in
  // sorted order wins, as emplace replaces nothing.
  if (paths.empty())
    for (auto& path : ObjectFiles::PathsIn("windows")) paths.emplace(ObjectFiles::AddressOf(path), path);
  auto path = paths.find(address);
  return path == paths.end() ? "" : path->second;
}

// A set never moves its entries, so the pointer stays valid when more paths are added and after
// the parser is gone.
const char* Lasting(const std::string& path) {
  static std::set<std::string> names;
  return names.insert(path).first->c_str();
}

// Turns the parser's nodes into elements that know their line numbers.
class Parser {
 public:
  Parser(const std::string& path, const std::string& text) : _file(Lasting(path)) {
    for (size_t at = text.find('\n'); at != std::string::npos; at = text.find('\n', at + 1)) _lineEnds.push_back(at);
    auto result = _document.load_buffer(text.data(), text.size());
    if (!result) PlaceAt(result.offset).Refuse(result.description());
  }
  FileElement Root() const {
    for (auto node : _document.children())
      if (node.type() == pugi::node_element) return Read(node);
    PlaceAt(0).Refuse("the file is empty");
  }

 private:
  FilePlace PlaceAt(std::ptrdiff_t offset) const {
    return {_file, 1 + static_cast<int>(std::ranges::lower_bound(_lineEnds, offset) - _lineEnds.begin())};
  }
  FileElement Read(pugi::xml_node node) const {
    FileElement element{.Tag = node.name(), .At = PlaceAt(node.offset_debug())};
    element.Attributes.reserve(std::distance(node.attributes_begin(), node.attributes_end()));
    for (auto attribute : node.attributes()) {
      if (element.Find(attribute.name()))
        element.At.Refuse(fmt::format("<{}> gives {} twice", element.Tag, attribute.name()));
      element.Attributes.push_back({attribute.name(), attribute.value(), element.At});
    }
    element.Children.reserve(std::distance(node.begin(), node.end()));
    for (auto child : node.children()) {
      // By default pugixml skips comments and blank text, so what is left here besides elements is
      // real text.
      if (child.type() != pugi::node_element)
        element.At.Refuse(fmt::format("<{}> holds the text '{}', which belongs into an attribute", element.Tag,
                                      std::string(child.value()).substr(0, 40)));
      element.Children.push_back(Read(child));
    }
    return element;
  }
  pugi::xml_document _document;
  const char* _file;
  std::vector<std::ptrdiff_t> _lineEnds;
};

std::string FullPath(const std::string& path) { return Files::ContentFolder() + "/" + path; }

bool Exists(const std::string& path) {
  auto known = s_files.ByPath.find(path);
  return (known != s_files.ByPath.end() && known->second) || std::filesystem::exists(FullPath(path));
}

// Goes through the file from top to bottom; of two templates with the same name, the first is
// kept.
void CollectTemplates(const FileElement& element, ObjectFile& file) {
  for (auto& child : element.Children) {
    if (child.Tag == "template" && !child.Text("name").empty()) file.Templates.emplace(child.Text("name"), &child);
    CollectTemplates(child, file);
  }
}

// In a file of assets, a <use> stands for everything inside its template.
void UnpackAssets(ObjectFile& file) {
  auto& tags = file.Root.Children;
  if (std::ranges::none_of(tags, [](auto& tag) { return tag.Tag == "use"; })) return;
  std::vector<FileElement> assets;
  for (auto& tag : tags)
    if (tag.Tag == "use")
      std::ranges::move(ObjectFiles::Filled(tag).Children, std::back_inserter(assets));
    else if (tag.Tag != "template")
      assets.push_back(tag);
  // These pointers lead into the old children, which the next line destroys.
  file.Templates.clear();
  tags = std::move(assets);
}

const ObjectFile& FileAt(const std::string& path) {
  // The entry exists before the file is read, so a failed read leaves it null and the next call
  // tries again. References into a map stay valid while other files are added.
  auto& file = s_files.ByPath[path];
  if (file) return *file;

  auto read = std::make_unique<ObjectFile>(Parser(path, BundleCache::Read(path)).Root());
  CollectTemplates(read->Root, *read);
  // Must be in the map before unpacking: a <use> looks for its template in this same file, and
  // FileAt would otherwise read it again without end.
  file = std::move(read);
  if (file->Root.Tag == "assets") UnpackAssets(*file);
  return *file;
}

bool IsObject(const FileElement& element) { return !element.IsComponent() && element.Tag != "template"; }

// The part of a copy, at any depth, that a file changes by repeating its name.
FileElement* FindPart(FileElement& copy, const std::string& name) {
  for (auto& child : copy.Children) {
    // Components and templates are skipped with all they hold, so names inside them do not count
    // as parts.
    if (!IsObject(child)) continue;
    if (child.Text("name") == name) return &child;
    if (auto part = FindPart(child, name)) return part;
  }
  return nullptr;
}

// An object without a name matches nothing and is therefore added as a new child.
FileElement* FindCounterpart(FileElement& copy, const FileElement& change) {
  auto name = change.Text("name");
  if (!copy.IsComponent() && IsObject(change)) return name.empty() ? nullptr : FindPart(copy, name);
  for (auto& child : copy.Children)  // components are matched by class, records and templates by name
    if (child.Tag == change.Tag && (change.IsComponent() || (!name.empty() && child.Text("name") == name)))
      return &child;
  return nullptr;
}

void Change(FileElement& part, const FileElement& change) {
  // <object> fits any tag: as the part it takes on the tag of the change, as the change it leaves
  // the part's tag alone. Two other tags must be equal.
  if (part.Tag == "object")
    part.Tag = change.Tag;
  else if (change.Tag != "object" && change.Tag != part.Tag)
    change.At.Refuse(fmt::format("'{}' is <{}> in the template, not <{}>", part.Text("name"), part.Tag, change.Tag));
  for (auto& attribute : change.Attributes) {
    auto known = std::ranges::find(part.Attributes, attribute.Name, &FileElement::Attribute::Name);
    if (known == part.Attributes.end())
      part.Attributes.push_back(attribute);
    else
      *known = attribute;
  }
  std::vector<const FileElement*> added;  // added only afterwards, so that later changes do not mistake them for parts
  for (auto& child : change.Children)
    if (auto counterpart = FindCounterpart(part, child))
      Change(*counterpart, child);
    else
      added.push_back(&child);
  for (auto child : added) part.Children.push_back(*child);
}

// With "Cafe=2", each "$(Cafe)" in the copy becomes "2".
void FillIn(FileElement& copy, const std::string& parameter) {
  // Splits at the first equals sign, so "A=b=c" gives A the value "b=c".
  auto equals = parameter.find('=');
  if (equals == std::string::npos) copy.At.Refuse(fmt::format("with: '{}' has no value", parameter));
  auto gap = fmt::format("$({})", parameter.substr(0, equals));
  for (auto& attribute : copy.Attributes)
    if (auto at = attribute.Value.find(gap); at != std::string::npos)
      attribute.Value.replace(at, gap.size(), parameter.substr(equals + 1));
  for (auto& child : copy.Children) FillIn(child, parameter);
}

// Compares addresses, not names, so another template of the same name still counts as free.
bool IsBeingUsed(const FileElement& source) { return std::ranges::count(s_files.BeingUsed, &source) > 0; }

// Marks a template for as long as this object lives, also when an exception ends the copying. Uses
// must end in reverse order, as the last entry is removed.
struct Use {
  explicit Use(const FileElement& source) { s_files.BeingUsed.push_back(&source); }
  ~Use() { s_files.BeingUsed.pop_back(); }
};

FileElement CopyOf(const FileElement& source, const std::string& name, FilePlace user) {
  if (IsBeingUsed(source)) user.Refuse(fmt::format("the template '{}' contains itself", name));
  Use use(source);
  auto copy = ObjectFiles::Filled(source);
  if (copy.Tag == "template") copy.Tag = "object";
  // "shop/Row" becomes "Row". Without a slash, npos + 1 is 0 and the whole name is kept.
  copy.TemplateName = name.substr(name.rfind('/') + 1);
  // The template's own name and labels are not passed on; Change adds those that the use gives.
  std::erase_if(copy.Attributes,
                [](auto& attribute) { return attribute.Name == "name" || attribute.Name == "labels"; });
  return copy;
}

}  // namespace

FileElement ObjectFiles::Filled(const FileElement& element) {
  FileElement filled{element.Tag, element.At, element.Attributes};
  filled.Children.reserve(element.Children.size());
  for (auto& child : element.Children) {
    std::optional<Use> use;
    // While a nested template is filled, it counts as used, so its own name inside it leads to the
    // next template of that name.
    if (child.Tag == "template") use.emplace(child);
    filled.Children.push_back(Filled(child));
  }
  bool isScene = element.Tag == "scene";
  // All other elements are finished here, with the uses below them already unpacked.
  if (element.Tag != "use" && !(isScene && element.Find("template"))) return filled;
  auto name = element.Text("template");
  if (name.empty()) element.At.Refuse("<use> names no template");
  auto source = FindTemplate(name, element.At.File);
  if (!source) element.At.Refuse(fmt::format("<use> template: there is no template '{}'", name));
  auto copy = CopyOf(*source, name, element.At);
  // Set before FillIn, so a parameter without a value is reported at the use, not in the template.
  copy.At = element.At;
  // As <object>, the use accepts whatever tag the template has; Change would refuse <use>.
  filled.Tag = "object";
  // Comes before Change, so gaps are filled only in what the template brought, not in what the use
  // itself adds.
  for (auto& parameter : ReadWords(element.Text("with"))) FillIn(copy, parameter);
  std::erase_if(filled.Attributes,
                [](auto& attribute) { return attribute.Name == "template" || attribute.Name == "with"; });
  Change(copy, filled);
  if (isScene) {
    copy.Tag = "scene";
    copy.TemplateName.clear();
  }
  return copy;
}

// Inside a template, its own name means the next template of that name: a list's "Row" may start from the shared "Row"
// of all windows.
const FileElement* ObjectFiles::FindTemplate(const std::string& name, const std::string& path) {
  const FileElement* found = nullptr;
  auto isFree = [&](const FileElement& source) {
    // If every candidate is being copied, the last one is returned, and CopyOf then refuses it as
    // containing itself.
    found = &source;  // used if there is no other
    return !IsBeingUsed(source);
  };
  for (auto& file : {path, std::string(SharedTemplates)}) {
    if (file == SharedTemplates && !Exists(file)) continue;
    auto& templates = FileAt(file).Templates;
    if (auto known = templates.find(name); known != templates.end() && isFree(*known->second)) return found;
  }
  // If neither file has a free template of that name, a whole layout or model file serves as one,
  // with its root as the source.
  for (auto& file : {LayoutPath(name), fmt::format("models/{}.xml", name)})
    if (!file.empty() && Exists(file) && isFree(RootOf(file))) return found;
  return found;
}

const FileElement& ObjectFiles::RootOf(const std::string& path) { return FileAt(path).Root; }

void ObjectFiles::Forget(const std::string& path) {
  // The file is moved, not destroyed, so references to its elements stay valid, and the next
  // FileAt reads it anew. An unknown path does nothing.
  if (auto file = s_files.ByPath.extract(path)) s_files.Forgotten.push_back(std::move(file.mapped()));
}

void ObjectFiles::ForgetAll() {
  // Comes first, as templates may still use the elements that the next line destroys.
  ForgetTemplates();
  s_files = {};
}

std::string ObjectFiles::AddressOf(const std::string& path) {
  // "windows/shop/buy.xml" becomes "buy", while "models/trees/oak.xml" keeps its subfolder and
  // becomes "trees/oak".
  auto start = (path.starts_with("windows/") ? path.rfind('/') : path.find('/')) + 1;
  return path.substr(start, path.rfind('.') - start);
}

std::vector<std::string> ObjectFiles::PathsIn(const std::string& folder) {
  std::vector<std::string> paths;
  // With an error code, a missing folder gives an empty list instead of an exception.
  std::error_code missing;
  for (auto& entry : std::filesystem::recursive_directory_iterator(FullPath(folder), missing))
    if (entry.path().extension() == ".xml")
      paths.push_back(entry.path().lexically_relative(Files::ContentFolder()).generic_string());
  // A directory is walked in no fixed order; sorting gives the same result on every device.
  std::ranges::sort(paths);
  return paths;
}

}  // namespace engine
