#include "engine/scene/file_element.h"
#include "engine/scene/object_tree.h"

namespace engine {
namespace {

struct TagMeaning {
  std::vector<std::string> Components;
  std::vector<std::pair<std::string, std::string>> Attributes = {};  // unless the file gives them
};

std::map<std::string, TagMeaning>& Tags() {
  static std::map<std::string, TagMeaning> tags{
      {"object", {}},
      {"camera", {{"Camera"}}},
      {"box", {{"Solid"}, {{"form", "Box"}}}},
      {"ball", {{"Solid"}, {{"form", "Ball"}}}},
      {"cylinder", {{"Solid"}, {{"form", "Cylinder"}}}},
      {"cone", {{"Solid"}, {{"form", "Cone"}, {"top", "0"}}}},
      {"window", {{"Canvas", "Group", "ContextHolder"}}},
      {"canvas", {{"Canvas"}}},
      {"image", {{"Image"}}},
      {"button", {{"Button"}}},
      {"toggle", {{"Toggle"}}},
      {"slider", {{"Slider"}}},
      {"scroll", {{"Scroll"}}},
      {"pages", {{"Pages"}}},
      {"text", {{"Label"}}},
      {"input", {{"TextField"}}},
      {"list", {{"ItemList", "Stack"}, {{"isFitting", "true"}}}},
  };
  return tags;
}

// What an object gets for an attribute that none of its components has.
constexpr std::array s_helpers{"Image", "Label", "Stack", "Group", "Panel"};

const std::map<std::string, std::string, std::less<>> s_ownFields{
    {"tag", "Tag"}, {"layer", "Layer"}, {"at", "LocalPosition"}, {"turn", "LocalRotation"}, {"scale", "LocalScale"}};

struct Surroundings {
  bool IsOnCanvas = false, IsInside = false;  // inside another object
};

std::map<const FileElement*, std::shared_ptr<ObjectTree>>& KnownTrees() {
  static Static<std::map<const FileElement*, std::shared_ptr<ObjectTree>>> trees;
  return *trees;
}

Template TemplateNamed(const std::string& name, const std::string& path);

[[noreturn]] void Refuse(const FileElement& element, const FileElement::Attribute& attribute,
                         const std::string& problem) {
  attribute.At.Refuse(fmt::format("<{}> {}: {}", element.Tag, attribute.Name, problem));
}

const ClassInfo& ComponentClass(const std::string& name, const FileElement& element) {
  auto info = Classes::Find(name);
  if (!info || !info->MakeComponent)
    element.At.Refuse(fmt::format("<{}>: there is no component {}", element.Tag, name));
  return *info;
}

const Field* FindField(const std::type_info& type, std::string name) {
  name[0] = static_cast<char>(std::toupper(name[0]));
  if (auto field = Classes::FindField(type, name)) return field;
  return Classes::FindField(type, "On" + name);
}

std::shared_ptr<const void> ReadTemplates(const Field& field, const FileElement& element,
                                          const FileElement::Attribute& attribute) {
  auto templates = std::make_shared<std::vector<Template>>();
  for (auto& name : ReadWords(attribute.Value))
    if (auto found = TemplateNamed(name, attribute.At.File))
      templates->push_back(found);
    else
      Refuse(element, attribute, fmt::format("there is no template '{}'", name));
  if (field.Type == typeid(std::vector<Template>)) return templates;
  return std::make_shared<Template>(templates->empty() ? Template() : templates->front());
}

void ReadAttribute(const Field& field, const FileElement& element, const FileElement::Attribute& attribute,
                   FieldValues& values) {
  if (field.Kind == FieldKind::Reference) {
    if (field.Access->SetTarget)
      values.References.push_back({&field, attribute.Value, attribute.At});
    else
      for (auto& path : ReadWords(attribute.Value)) values.References.push_back({&field, path, attribute.At});
    return;
  }
  if (!field.Access->Assign || !field.Access->Values) Refuse(element, attribute, "files cannot set it");
  if (field.Type == typeid(Template) || field.Type == typeid(std::vector<Template>))
    return values.Values.push_back({&field, ReadTemplates(field, element, attribute)});
  auto value = field.Access->Values->Make();
  try {
    field.Access->Values->Read(value.get(), attribute.Value);
  } catch (const MissingAsset& missing) {  // a picture less is no reason to show no window
    Log::Warning("[ObjectFiles] {}: <{}> {}: {}", attribute.At.Text(), element.Tag, attribute.Name, missing.what());
  } catch (const std::exception& error) {
    Refuse(element, attribute, error.what());
  }
  values.Values.push_back({&field, std::move(value)});
}

// A component or a record: its attributes are fields, the tags inside are records of its lists.
void ReadFields(const FileElement& element, const std::type_info& type, FieldValues& values) {
  for (auto& attribute : element.Attributes) {
    auto field = FindField(type, attribute.Name);
    if (!field) Refuse(element, attribute, "there is no such field");
    ReadAttribute(*field, element, attribute, values);
  }
  for (auto& child : element.Children) {
    auto list = FindField(type, child.Tag + "s");
    if (!list || !list->Access->RecordClass) child.At.Refuse(fmt::format("<{}> holds no <{}>", element.Tag, child.Tag));
    ReadFields(child, *list->Access->RecordClass, values.Records.emplace_back(FieldValues::Record{list}).Values);
  }
}

class ObjectReader {
 public:
  ObjectReader(const FileElement& element, Surroundings around) : _element(element), _around(around) {}

  ObjectPlan Read() {
    auto tag = Tags().find(_element.Tag == "template" ? "object" : _element.Tag);
    if (tag == Tags().end()) _element.At.Refuse(fmt::format("<{}> is no known tag", _element.Tag));
    _plan.Name = _element.Text("name");
    if (_plan.Name.empty()) _plan.Name = _element.TemplateName.empty() ? _element.Tag : _element.TemplateName;
    for (auto& component : tag->second.Components) AddPart(component);
    if (_around.IsOnCanvas && !Has<Panel>()) AddPart("Panel");
    ReadComponents();
    for (auto& [name, value] : tag->second.Attributes)
      if (!_element.Find(name)) ReadOwn({name, value, _element.At});
    for (auto& attribute : _element.Attributes) ReadOwn(attribute);
    CentrePanel();
    ReadChildren();
    return std::move(_plan);
  }

 private:
  ObjectPlan::Part& AddPart(const std::string& name) {
    return _plan.Parts.emplace_back(ObjectPlan::Part{&ComponentClass(name, _element)});
  }
  template <class T>
  bool Has() const {
    return std::ranges::any_of(_plan.Parts, [](auto& part) { return Classes::IsA(*part.Class->Type, typeid(T)); });
  }

  // A component that the object's tag brings along is set by a tag of its name, any other one is added.
  void ReadComponents() {
    auto fromTag = _plan.Parts.size();
    for (auto& child : _element.Children) {
      if (!child.IsComponent()) continue;
      auto known = std::find_if(_plan.Parts.begin(), _plan.Parts.begin() + fromTag,
                                [&](auto& part) { return part.Class->Name == child.Tag; });
      auto& part = known == _plan.Parts.begin() + fromTag
                       ? _plan.Parts.emplace_back(ObjectPlan::Part{&ComponentClass(child.Tag, child)})
                       : *known;
      ReadFields(child, *part.Class->Type, part.Values);
    }
  }

  void ReadOwn(const FileElement::Attribute& attribute) {
    auto& name = attribute.Name;
    if (name == "name" || name == "labels") return;
    if (name == "active") return ReadFlag(attribute, _plan.IsActive);
    if (name == "keep") {
      if (_around.IsInside) Refuse(_element, attribute, "only a whole tree of objects can be kept");
      return ReadFlag(attribute, _plan.IsKept);
    }
    if (auto own = s_ownFields.find(name); own != s_ownFields.end())
      return ReadAttribute(*Classes::FindField(typeid(SceneObject), own->second), _element, attribute, _plan.Values);
    for (auto& part : _plan.Parts)
      if (auto field = FindField(*part.Class->Type, name))
        return ReadAttribute(*field, _element, attribute, part.Values);
    for (auto helper : s_helpers) {
      auto info = Classes::Find(helper);
      auto field = info ? FindField(*info->Type, name) : nullptr;
      if (field) return ReadAttribute(*field, _element, attribute, AddPart(helper).Values);
    }
    Refuse(_element, attribute, "no component has such a field");
  }

  void ReadFlag(const FileElement::Attribute& attribute, bool& flag) {
    try {
      flag = ReadBool(attribute.Value);
    } catch (const std::exception& error) {
      Refuse(_element, attribute, error.what());
    }
  }

  // A panel with a size but no anchor stands in the middle.
  void CentrePanel() {
    for (auto& part : _plan.Parts) {
      if (*part.Class->Type != typeid(Panel)) continue;
      auto isSet = [&](std::string_view name) {
        return std::ranges::any_of(part.Values.Values, [=](auto& value) { return value.Target->Name == name; });
      };
      if (isSet("Size") && !isSet("Anchor"))
        part.Values.Values.push_back({Classes::FindField(typeid(Panel), "Anchor"), std::make_shared<vec4>(0.5f)});
    }
  }

  void ReadChildren() {
    Surroundings around{.IsOnCanvas = _around.IsOnCanvas || Has<Canvas>(), .IsInside = true};
    for (auto& child : _element.Children)
      if (!child.IsComponent() && child.Tag != "template") _plan.Children.push_back(ObjectReader(child, around).Read());
    for (auto& part : _plan.Parts)
      if (auto field = Classes::FindField(*part.Class->Type, "Templates");
          field && field->Type == typeid(std::vector<Template>))
        return ReadListTemplates(*field, part.Values, around);
  }

  // The templates inside a list are its own; others only serve their file by name.
  void ReadListTemplates(const Field& field, FieldValues& values, Surroundings around) {
    auto templates = std::make_shared<std::vector<Template>>();
    for (auto& child : _element.Children) {
      if (child.Tag != "template") continue;
      auto tree = std::make_shared<ObjectTree>();
      tree->Root = ObjectReader(child, around).Read();
      tree->Address = tree->Root.Name;
      templates->push_back(Template(tree));
    }
    if (!templates->empty()) values.Values.push_back({&field, std::move(templates)});
  }

  const FileElement& _element;
  Surroundings _around;
  ObjectPlan _plan;
};

Template TemplateNamed(const std::string& name, const std::string& path) {
  auto source = ObjectFiles::FindTemplate(name, path);
  if (!source) return {};
  auto& tree = KnownTrees()[source];
  if (tree) return Template(tree);  // also when it is being read and names itself
  tree = std::make_shared<ObjectTree>();
  tree->Address = name;
  try {
    auto element = ObjectFiles::Filled(*source);
    if (element.TemplateName.empty() || source->Tag == "use") element.TemplateName = Template(tree).Name();
    tree->Root = ObjectReader(element, {.IsOnCanvas = std::string_view(source->At.File).starts_with("windows/") &&
                                                      element.Tag != "window"})
                     .Read();
  } catch (...) {
    KnownTrees().erase(source);
    throw;
  }
  return Template(tree);
}

}  // namespace

void Scenes::AddTag(const std::string& tag, const std::vector<std::string>& components) {
  Tags()[tag].Components = components;
}

Template ReadTemplate(const std::string& address) { return TemplateNamed(address, "windows/style.xml"); }

std::vector<ObjectPlan> ObjectFiles::ReadScene(const std::string& name) {
  auto root = Filled(RootOf(fmt::format("scenes/{}.xml", name)));
  if (root.Tag != "scene") root.At.Refuse(fmt::format("the root is <{}>, not <scene>", root.Tag));
  for (auto& attribute : root.Attributes)
    if (attribute.Name != "number" && attribute.Name != "labels") Refuse(root, attribute, "a scene has no such field");
  std::vector<ObjectPlan> plans;
  for (auto& child : root.Children) {
    if (child.Tag == "template") continue;
    if (!child.IsComponent()) {
      plans.push_back(ObjectReader(child, {}).Read());
      continue;
    }
    FileElement holder{"object", child.At, {{"name", child.Tag, child.At}}, {child}};  // of a component of the scene
    plans.push_back(ObjectReader(holder, {}).Read());
  }
  return plans;
}

}  // namespace engine
