/*
 * Keeps the tree of scene objects: who owns whom, who is active, and where a component or child is
 * found. A parent owns its children and a scene owns its roots, so moving an object hands its
 * owning pointer from one list to another. Changes to activity or parent compare IsActive before
 * and after, and only a real change reaches Lifecycle. Searches climb through _parent or descend
 * depth first through _children.
 */
namespace engine {

SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
  auto scene = Scenes::Active();
  auto& object = Lifecycle::Place(Lifecycle::Make(std::move(name)), parent, scene ? *scene : Scenes::Kept());
  // While the parent is being built, this flag keeps IsActive false for the new object as well.
  object._isBeingBuilt = parent && parent->_isBeingBuilt;
  return object;
}

void SceneObject::Keep() { Lifecycle::Move(*this, Scenes::Kept()); }

bool SceneObject::IsActive() const {
  for (auto object = this; object; object = object->_parent)
    if (!object->_isActiveSelf || object->_isBeingBuilt) return false;
  return !IsOver();
}

void SceneObject::SetActive(bool isActive) {
  if (_isActiveSelf == isActive) return;
  Revise();
  if (!isActive) {
    // Must be read before the flag is cleared, since IsActive is false afterwards. Below an
    // inactive parent it is already false, and no Disable follows.
    bool wasActive = IsActive();
    _isActiveSelf = false;
    if (wasActive) Lifecycle::Disable(*this);
    return;
  }
  _isActiveSelf = true;
  if (!IsActive()) return;
  // Create goes first because components adopted while the object was inactive have had neither
  // hook.
  Lifecycle::Create(*this);
  Lifecycle::Enable(*this);
}

void SceneObject::SetParent(SceneObject* parent, bool keepsPlace) {
  if (parent == _parent || IsOver()) return;
  // A loop in the tree would keep every walk along _parent from ending.
  for (auto above = parent; above; above = above->_parent)
    if (above == this) throw std::logic_error(fmt::format("'{}' cannot stand below itself", Name));
  // All of this depends on the old parent, so it is read before Detach.
  bool wasActive = IsActive();
  auto position = Position();
  auto rotation = Rotation();
  auto scene = InScene();
  Lifecycle::Place(Lifecycle::Detach(*this), parent, *scene);
  if (keepsPlace) {
    SetPosition(position);
    SetRotation(rotation);
  }
  if (wasActive && !IsActive()) Lifecycle::Disable(*this);
  if (!wasActive && IsActive()) {
    Lifecycle::Create(*this);
    Lifecycle::Enable(*this);
  }
}

int SceneObject::Index() const {
  auto& siblings = _parent ? _parent->_children : _scene->_objects;
  return static_cast<int>(std::ranges::find(siblings, this, [](auto& sibling) { return sibling.get(); }) -
                          siblings.begin());
}

void SceneObject::SetIndex(int index) {
  auto& siblings = _parent ? _parent->_children : _scene->_objects;
  auto from = siblings.begin() + Index();
  auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  // Only the range between both places shifts. In A B C D, moving A to 2 gives B C A D, and moving
  // D to 1 gives A D B C.
  if (from < to)
    std::rotate(from, from + 1, to + 1);
  else
    std::rotate(to, from, from + 1);
  Revise();
}

// Ancestors are counted up too, because their Revision covers everything below them.
void SceneObject::Revise() {
  for (auto object = this; object; object = object->_parent) ++object->_revision;
}

Names SceneObject::EffectiveLayer() const {
  for (auto object = this; object; object = object->_parent)
    if (!object->Layer.IsEmpty()) return object->Layer;
  return {};
}

Scene* SceneObject::InScene() const {
  auto root = this;
  while (root->_parent) root = root->_parent;
  return root->_scene;
}

SceneObject* SceneObject::Child(int index) const {
  return index >= 0 && index < ChildCount() ? _children[index].get() : nullptr;
}

// "Panel/Title" takes the step "Panel", then "Title" from index 6. An empty path returns the
// object itself; a missing child, or ".." at a root, ends the walk with null. Among children of
// equal name the first wins.
SceneObject* SceneObject::Find(const std::string& path) {
  auto object = this;
  for (size_t start = 0; object && start < path.size();) {
    auto end = std::min(path.find('/', start), path.size());
    auto step = std::string_view(path).substr(start, end - start);
    start = end + 1;
    if (step == "..") {
      object = object->_parent;
      continue;
    }
    auto& children = object->_children;
    auto child = std::ranges::find(children, step, [](auto& child) -> auto& { return child->Name; });
    object = child == children.end() ? nullptr : child->get();
  }
  return object;
}

void* SceneObject::Own(ComponentKind& kind) const {
  for (auto& component : _components)
    if (auto found = kind.Of(*component)) return found;
  return nullptr;
}

void* SceneObject::FirstAbove(ComponentKind& kind) const {
  for (auto object = this; object; object = object->_parent)
    if (auto found = object->Own(kind)) return found;
  return nullptr;
}

void* SceneObject::FirstBelow(ComponentKind& kind, bool all) const {
  // An inactive object hides its whole branch. Parents of the starting object are not checked.
  if (!all && !_isActiveSelf) return nullptr;
  if (auto found = Own(kind)) return found;
  for (auto& child : _children)
    if (auto found = child->FirstBelow(kind, all)) return found;
  return nullptr;
}

void SceneObject::Collect(ComponentKind& kind, bool all, std::vector<void*>& found) const {
  if (!all && !_isActiveSelf) return;
  for (auto& component : _components)
    if (auto fitting = kind.Of(*component)) found.push_back(fitting);
  for (auto& child : _children) child->Collect(kind, all, found);
}

bool SceneObject::Call(const std::string& method, const Json& argument) {
  bool isKnown = false;
  // A called method may add or remove components, so the loop runs over references collected
  // beforehand and skips those that no longer resolve.
  std::vector<Ref<Component>> components;
  for (auto& component : _components) components.push_back(component.get());
  for (auto& component : components) {
    auto living = component.Get();
    auto field = living ? Classes::FindField(typeid(*living), method) : nullptr;
    if (!field || field->Kind != FieldKind::Method) continue;
    isKnown = true;
    field->Access->Call(field->In(Classes::Whole(*living)), argument);
  }
  return isKnown;
}

void SceneObject::Adopt(std::unique_ptr<Component> component) {
  auto& added = *_components.emplace_back(std::move(component));
  // Set before the hooks run, so that they can reach their object.
  added._object = this;
  Revise();
  if (!IsActive()) return;
  Lifecycle::Create(added);
  Lifecycle::Enable(added);
}

}  // namespace engine
