/*
 * Turns the elements of object files into ObjectPlans, from which objects can be built many times
 * without reading the file again. ReadScene and TemplateNamed are the ways in: both fill in the
 * `use` copies and hand an element to an ObjectReader, which makes further readers for the
 * elements inside it. A reader settles which components the object has and gives the attributes to
 * them: plain text becomes FieldValues, while events and text with braces become BindingPlans.
 * What an outer element knows, such as the class of the view-model, goes inwards as Surroundings.
 */
#include "engine/assets/catalog.h"
#include "engine/scene/file_element.h"
#include "engine/scene/object_tree.h"

namespace engine {
namespace {

// The order of Components counts, since ReadOwn gives an attribute to the first component that has
// the field: for <list>, ItemList is asked before Stack.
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

// The components that an object is given for an attribute that none of its own components has.
constexpr std::array Helpers{"Image", "Label", "Stack", "Group", "Panel"};

// The less<> lets ReadOwn search with a string_view. The names on the right must be among the
// FIELDS of SceneObject, as ReadOwn uses the field it looks up without testing for null.
const std::map<std::string, std::string, std::less<>> OwnFields{
    {"active", "SetActive"}, {"name", "Name"},          {"tag", "Tag"},         {"layer", "Layer"},
    {"at", "LocalPosition"}, {"turn", "LocalRotation"}, {"scale", "LocalScale"}};

struct Surroundings {
  bool IsOnCanvas = false, IsInside = false;  // IsInside: inside another object
  const std::type_info* Context = nullptr;    // class of the view-model, where it is known
};

// The keys are addresses of elements, so entries have to go before those elements do, or a new
// element at an old address would get a stale tree. The pointers are weak: once nobody holds a
// tree, the next request reads it anew.
std::map<const FileElement*, std::weak_ptr<ObjectTree>>& KnownTrees() {
  static std::map<const FileElement*, std::weak_ptr<ObjectTree>> trees;
  return trees;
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

// Files write the first letter in lower case, and events without "On".
const Field* FindField(const std::type_info& type, std::string_view name) {
  // Just the first letter is raised, the rest must match exactly: 'size' finds Size, and 'click'
  // finds OnClick. The name must not be empty.
  auto first = static_cast<char>(std::toupper(name[0]));
  auto isIt = [&](std::string_view known) {
    return known.size() == name.size() && known[0] == first && known.substr(1) == name.substr(1);
  };
  // An event found without its "On" is merely remembered, so that a field with the plain name wins
  // wherever it stands in the list.
  const Field* event = nullptr;
  for (auto& field : Classes::FieldsOf(type)) {
    if (isIt(field.Name)) return &field;
    if (field.Name.starts_with("On") && isIt(std::string_view(field.Name).substr(2))) event = &field;
  }
  return event;
}

// The result must have exactly the type of the field, as it is kept as a void pointer: a vector,
// or one Template. For a single Template the first name counts, though the others must exist too,
// and no names give an empty Template. Names are looked up from the file where the attribute
// stands.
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
  // The target may not exist yet, so the path is kept for FieldValues::Write. A field with
  // SetTarget takes the whole text as one path; one that collects targets gets a reference per
  // word.
  if (field.Kind == FieldKind::Reference) {
    if (field.Access->SetTarget)
      values.References.push_back({&field, attribute.Value, attribute.At});
    else
      for (auto& path : ReadWords(attribute.Value)) values.References.push_back({&field, path, attribute.At});
    return;
  }
  if (!field.Access->Assign || !field.Access->Values) Refuse(element, attribute, "files cannot set it");
  if (field.Type == typeid(Template) || field.Type == typeid(std::vector<Template>)) {
    values.Values.push_back({&field, ReadTemplates(field, element, attribute)});
    return;
  }
  constexpr int usualCount = 4;
  values.Values.reserve(usualCount);
  // If the asset is missing, the value is still added below as Make and Read left it, so the field
  // is written all the same. That handler has to stand before the general one, since handlers are
  // tried in order.
  auto value = field.Access->Values->Make();
  try {
    field.Access->Values->Read(value.get(), attribute.Value);
  } catch (const MissingAsset& missing) {  // a missing picture is no reason not to show the window
    Assets::ForgetAllAtRestart();
    Log::Warning("[ObjectFiles] {}: <{}> {}: {}", attribute.At.Text(), element.Tag, attribute.Name, missing.what());
  } catch (const std::exception& error) {
    Refuse(element, attribute, error.what());
  }
  values.Values.push_back({&field, std::move(value)});
}

void ReadRecords(const FileElement& element, const std::type_info& type, FieldValues& values);

void ReadRecord(const FileElement& element, const std::type_info& type, FieldValues& values) {
  for (auto& attribute : element.Attributes) {
    auto field = FindField(type, attribute.Name);
    if (!field) Refuse(element, attribute, "there is no such field");
    ReadAttribute(*field, element, attribute, values);
  }
  ReadRecords(element, type, values);
}

// The tags inside a component or a record: <state> adds to the field States.
void ReadRecords(const FileElement& element, const std::type_info& type, FieldValues& values) {
  for (auto& child : element.Children) {
    auto list = FindField(type, child.Tag + "s");
    if (!list || !list->Access->RecordClass) child.At.Refuse(fmt::format("<{}> holds no <{}>", element.Tag, child.Tag));
    // The new record's values are filled by reference. This holds because the calls inside add to
    // that record, not to the vector it stands in.
    ReadRecord(child, *list->Access->RecordClass, values.Records.emplace_back(FieldValues::Record{list}).Values);
  }
}

class ObjectReader {
 public:
  ObjectReader(const FileElement& element, Surroundings around) : _element(element), _around(around) {}

  // The order matters. The context comes before the components because their bindings are read
  // against its class. Attributes wait until the parts from tags exist, so that a helper is added
  // just for what those lack. CentrePanel looks at what the attributes set, and children inherit
  // the finished context.
  ObjectPlan Read() {
    auto tag = Tags().find(_element.Tag == "template" ? "object" : _element.Tag);
    if (tag == Tags().end()) _element.At.Refuse(fmt::format("<{}> is no known tag", _element.Tag));
    _plan.Name = _element.Text("name");
    _plan.IsCopy = !_element.TemplateName.empty();
    // A <box> without a name is called 'box'; a copy made from a template Coin is called 'Coin'. A
    // name with braces is kept here as raw text, and ReadOwn makes the binding for it.
    if (_plan.Name.empty()) _plan.Name = _element.TemplateName.empty() ? _element.Tag : _element.TemplateName;
    _plan.Parts.reserve(tag->second.Components.size() + 1);
    for (auto& component : tag->second.Components) AddPart(component);
    if (_around.IsOnCanvas && !Has<Panel>()) AddPart("Panel");
    ReadContext();
    ReadComponents();
    for (auto& [name, value] : tag->second.Attributes)
      if (!_element.Find(name)) ReadOwn({name, value, _element.At});
    for (auto& attribute : _element.Attributes) ReadOwn(attribute);
    CentrePanel();
    ReadChildren();
    return std::move(_plan);
  }

 private:
  using Attribute = FileElement::Attribute;
  static constexpr int WholeObject = -1;  // in place of a component's number

  // Returns an index and no reference, because later parts can move the vector. Bindings keep
  // these indices, and Create makes the components in the same order, so parts may be added at the
  // end but not moved.
  int AddPart(const std::string& name) {
    _plan.Parts.push_back({&ComponentClass(name, _element)});
    return static_cast<int>(_plan.Parts.size()) - 1;
  }
  int FindPart(const std::type_info& type) const {
    auto part = std::ranges::find_if(_plan.Parts, [&](auto& one) { return Classes::IsA(*one.Class->Type, type); });
    return part == _plan.Parts.end() ? -1 : static_cast<int>(part - _plan.Parts.begin());
  }
  template <class T>
  bool Has() const {
    return FindPart(typeid(T)) >= 0;
  }

  // context="Name" gives the class of the view-model to expect, context="{Cost}" takes one from the view-model above.
  void ReadContext() {
    auto attribute = _element.Find("context");
    if (!attribute) {
      // An object with its own ContextHolder, such as a <window>, does not take over the outer
      // class: without the attribute, the class of its view-model stays unknown.
      if (!Has<ContextHolder>()) _context = _around.Context;
      return;
    }
    int part = Has<ContextHolder>() ? FindPart(typeid(ContextHolder)) : AddPart("ContextHolder");
    if (attribute->Value.starts_with('{')) {
      auto& set = *Classes::FindField(typeid(ContextHolder), "Set");
      auto& plan = Bind(set, _element, *attribute, part, _around.Context);
      plan.IsFromAbove = true;
      _context = plan.Holds;
      return;
    }
    auto info = Classes::Find(attribute->Value);
    if (!info || !Classes::IsA(*info->Type, typeid(Context)))
      Refuse(_element, *attribute, fmt::format("there is no view-model {}", attribute->Value));
    _context = _plan.ContextClass = info->Type;
  }

  // A tag named like a component sets it if the object's own tag has already brought it along. Otherwise it adds one.
  void ReadComponents() {
    // Tags are compared, by exact type, with the parts that stood here at the start. In a <box>
    // without canvas or context that is one, Solid at 0: <Solid> sets part 0, whereas <Label> runs
    // on to 1 and is added. A second <Label> again compares up to 1 and adds another.
    int fromTag = static_cast<int>(_plan.Parts.size());
    for (auto& child : _element.Children) {
      if (!child.IsComponent()) continue;
      auto& type = *ComponentClass(child.Tag, child).Type;
      int part = 0;
      while (part < fromTag && *_plan.Parts[part].Class->Type != type) part++;
      if (part == fromTag) part = AddPart(child.Tag);
      for (auto& attribute : child.Attributes) {
        auto field = FindField(type, attribute.Name);
        if (!field) Refuse(child, attribute, "there is no such field");
        Set(*field, child, attribute, part);
      }
      ReadRecords(child, type, _plan.Parts[part].Values);
    }
  }

  void ReadOwn(const Attribute& attribute) {
    std::string_view name = attribute.Name;
    bool isBound = attribute.Value.find('{') != std::string::npos;
    if (name == "context" || name == "labels" || (name == "name" && !isBound)) return;
    // A plain flag goes into the plan, where Create applies it before there are components. A
    // bound one goes on to SetActive through OwnFields.
    if (name == "active" && !isBound) {
      ReadFlag(attribute, _plan.IsActive);
      return;
    }
    if (name == "keep") {
      if (_around.IsInside) Refuse(_element, attribute, "only a whole tree of objects can be kept");
      ReadFlag(attribute, _plan.IsKept);
      return;
    }
    if (auto own = OwnFields.find(name); own != OwnFields.end()) {
      Set(*Classes::FindField(typeid(SceneObject), own->second), _element, attribute, WholeObject);
      return;
    }
    for (size_t part = 0; part < _plan.Parts.size(); part++)
      if (auto field = FindField(*_plan.Parts[part].Class->Type, name)) {
        Set(*field, _element, attribute, static_cast<int>(part));
        return;
      }
    // The helper becomes a part, so the next attribute for it is found in the loop above and no
    // second one is added.
    for (auto helper : Helpers)
      if (auto field = FindField(*ComponentClass(helper, _element).Type, name)) {
        Set(*field, _element, attribute, AddPart(helper));
        return;
      }
    Refuse(_element, attribute, "no component has such a field");
  }

  void Set(const Field& field, const FileElement& element, const Attribute& attribute, int part) {
    if (field.Kind == FieldKind::Event) {
      ReadEvent(field, element, attribute, part);
      return;
    }
    if (field.Kind != FieldKind::Method && attribute.Value.find('{') == std::string::npos) {
      ReadAttribute(field, element, attribute, part == WholeObject ? _plan.Values : _plan.Parts[part].Values);
      return;
    }
    auto& plan = Bind(field, element, attribute, part, _context);
    // Kept for ReadChildren: the templates inside a list are read against the class of its items.
    if (field.Type == typeid(ListItems)) _itemClass = plan.Holds;
  }

  BindingScope ScopeOf(const std::type_info* context) const {
    BindingScope scope{context};
    for (auto& part : _plan.Parts) scope.Components.push_back(part.Class);
    return scope;
  }
  BindingPlans& Bindings() {
    if (!_plan.Bindings) _plan.Bindings = std::make_shared<BindingPlans>();
    return *_plan.Bindings;
  }

  BindingPlan& Bind(const Field& field, const FileElement& element, const Attribute& attribute, int part,
                    const std::type_info* context) {
    try {
      auto& plan = Bindings().Fields.emplace_back(ScopeOf(context).ReadBinding(field, attribute.Value));
      plan.Part = part;
      plan.At = attribute.At;
      return plan;
    } catch (const std::exception& error) {
      Refuse(element, attribute, error.what());
    }
  }
  void ReadEvent(const Field& event, const FileElement& element, const Attribute& attribute, int part) {
    try {
      Bindings().Events.push_back({part, &event, ScopeOf(_context).ReadCommands(event, attribute.Value), attribute.At});
    } catch (const std::exception& error) {
      Refuse(element, attribute, error.what());
    }
  }

  void ReadFlag(const FileElement::Attribute& attribute, bool& flag) {
    try {
      flag = ReadBool(attribute.Value);
    } catch (const std::exception& error) {
      Refuse(_element, attribute, error.what());
    }
  }

  // Centres a panel that has a size but no anchor.
  void CentrePanel() {
    int panel = FindPart(typeid(Panel));
    if (panel < 0) return;
    auto& values = _plan.Parts[panel].Values.Values;
    // Looks among both written values and bindings, so an Anchor that is bound is not overridden.
    auto isSet = [&](std::string_view name) {
      auto isIt = [&](const Field* field) { return field->Name == name; };
      auto isBound = [&](auto& binding) { return binding.Part == panel && isIt(binding.Target); };
      return std::ranges::any_of(values, isIt, &FieldValues::Value::Target) ||
             (_plan.Bindings && std::ranges::any_of(_plan.Bindings->Fields, isBound));
    };
    if (isSet("Size") && !isSet("Anchor"))
      values.push_back({Classes::FindField(typeid(Panel), "Anchor"), std::make_shared<vec4>(0.5f)});
  }

  void ReadChildren() {
    Surroundings around{.IsOnCanvas = _around.IsOnCanvas || Has<Canvas>(), .IsInside = true, .Context = _context};
    _plan.Children.reserve(_element.Children.size());
    for (auto& child : _element.Children)
      if (!child.IsComponent() && child.Tag != "template") _plan.Children.push_back(ObjectReader(child, around).Read());
    // BeginBindings skips whole branches by this flag, so it must take in the children, which have
    // been read by now.
    _plan.IsBound = _plan.Bindings || std::ranges::any_of(_plan.Children, &ObjectPlan::IsBound);
    around.Context = _itemClass;
    for (auto& part : _plan.Parts)
      if (auto field = Classes::FindField(*part.Class->Type, "Templates");
          field && field->Type == typeid(std::vector<Template>)) {
        ReadListTemplates(*field, part.Values, around);
        return;
      }
  }

  // Templates inside a list belong to that list. All others are there for their file to use by name.
  void ReadListTemplates(const Field& field, FieldValues& values, Surroundings around) {
    auto templates = std::make_shared<std::vector<Template>>();
    for (auto& child : _element.Children) {
      if (child.Tag != "template") continue;
      auto tree = std::make_shared<ObjectTree>();
      tree->Root = ObjectReader(child, around).Read();
      tree->Address = tree->Root.Name;
      templates->push_back(Template(tree));
    }
    // Added after the attributes and so written after them: templates inside the list come last,
    // and if there are none, those named by an attribute are left alone.
    if (!templates->empty()) values.Values.push_back({&field, std::move(templates)});
  }

  const FileElement& _element;
  Surroundings _around;
  const std::type_info *_context = nullptr, *_itemClass = nullptr;  // classes of view-models, where they are known
  ObjectPlan _plan;
};

Template TemplateNamed(const std::string& name, const std::string& path) {
  auto source = ObjectFiles::FindTemplate(name, path);
  if (!source) return {};
  auto tree = KnownTrees()[source].lock();
  if (tree) return Template(tree);  // even while it is being read and refers to itself
  tree = std::make_shared<ObjectTree>();
  // Entered before it is read: a template that names itself, directly or through another, then
  // gets this unfinished tree instead of being read without end.
  KnownTrees()[source] = tree;
  tree->Address = name;
  try {
    auto element = ObjectFiles::Filled(*source);
    if (element.TemplateName.empty() || source->Tag == "use") element.TemplateName = Template(tree).Name();
    // Templates in windows/ will stand on a canvas, so an <image> there gets a Panel. A <window>
    // brings its own canvas.
    tree->Root = ObjectReader(element, {.IsOnCanvas = std::string_view(source->At.File).starts_with("windows/") &&
                                                      element.Tag != "window"})
                     .Read();
  } catch (...) {
    // A Template made meanwhile may still hold the half-read tree, and without this the next call
    // would hand it out.
    KnownTrees().erase(source);
    throw;
  }
  return Template(tree);
}

}  // namespace

// For a known tag just the components are replaced: <box> would keep its form 'Box'. Elements
// already read keep their parts.
void Scenes::AddTag(const std::string& tag, const std::vector<std::string>& components) {
  Tags()[tag].Components = components;
}

void ObjectFiles::ForgetTemplates() { KnownTrees().clear(); }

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
    // A component directly in the scene needs an object to sit in: <Label> becomes an object named
    // 'Label' with that component.
    FileElement holder{"object", child.At, {{"name", child.Tag, child.At}}, {child}};  // of a component of the scene
    plans.push_back(ObjectReader(holder, {}).Read());
  }
  return plans;
}

}  // namespace engine
