/*
 * Builds living objects from ObjectPlans in separate passes over the same tree. Build creates the
 * objects with their components and then lets Fill write the values; Wake begins the bindings and
 * runs the hooks. The passes find components and children again by their position, so between them
 * nothing may be removed or put in front. Template::Spawn goes through all of this for a single
 * plan.
 */
#include "engine/binding/binder.h"
#include "engine/scene/object_tree.h"

namespace engine {
namespace {

bool HasCalls(const ObjectPlan& plan) {
  return std::ranges::any_of(plan.Bindings->Fields, [](auto& binding) { return binding.IsCall(); });
}

// With three parts, bindings and calls, the components are: a Binder at 0, the parts at 1 to 3,
// the Binder for calls at 4. Fill and BeginBindings count on these places. Without bindings the
// parts start at 0.
void Create(const ObjectPlan& plan, SceneObject& object) {
  object.SetActive(plan.IsActive);
  object.IsCopy = plan.IsCopy;
  if (plan.Bindings) object.Adopt(std::make_unique<Binder>(plan.Bindings, false));
  for (auto& part : plan.Parts) object.Adopt(part.Class->MakeComponent());
  if (plan.Bindings && HasCalls(plan)) object.Adopt(std::make_unique<Binder>(plan.Bindings, true));
  for (auto& child : plan.Children) Create(child, Lifecycle::Put(Lifecycle::Make(child.Name), object));
}

// Runs once all objects exist, so that references find their targets.
void Fill(const ObjectPlan& plan, SceneObject& object) {
  plan.Values.Write(&object, object);
  for (size_t i = 0; i < plan.Parts.size(); i++) {
    auto& component = *object.Components()[i + (plan.Bindings ? 1 : 0)];
    plan.Parts[i].Values.Write(Classes::Whole(component), object);
    component.TellChanged();
  }
  for (size_t i = 0; i < plan.Children.size(); i++) Fill(plan.Children[i], *object.Children()[i]);
}

// Runs once all objects have their view-models, parents first.
void BeginBindings(const ObjectPlan& plan, SceneObject& object) {
  if (!plan.IsBound) return;
  auto& components = object.Components();
  if (plan.Bindings) static_cast<Binder&>(*components[0]).Begin();
  if (plan.Bindings && HasCalls(plan)) static_cast<Binder&>(*components[plan.Parts.size() + 1]).Begin();
  for (size_t i = 0; i < plan.Children.size(); i++) BeginBindings(plan.Children[i], *object.Children()[i]);
}

}  // namespace

void FieldValues::Write(void* target, SceneObject& owner) const {
  for (auto& value : Values) value.Target->Access->Assign(value.Target->In(target), value.Data.get());
  // The address of a new record is used up before the next one is added, so the list may move its
  // records. The owner stays the object, from which references inside records are searched too.
  for (auto& record : Records)
    record.Values.Write(record.List->Access->AddRecord(record.List->In(target)).Address, owner);
  for (auto& [field, path, at] : References) {
    auto object = ObjectFiles::FindOutwards(owner, path);
    if (!object) at.Refuse(fmt::format("{}: there is no object '{}'", field->Name, path));
    try {
      (field->Access->SetTarget ? field->Access->SetTarget : field->Access->AddTarget)(field->In(target), object);
    } catch (const std::exception& error) {
      at.Refuse(fmt::format("{}='{}': {}", field->Name, path, error.what()));
    }
  }
}

SceneObject* ObjectFiles::FindBelow(const std::vector<std::unique_ptr<SceneObject>>& objects, const std::string& path) {
  // For 'Menu/Title' the slash is at 4: an object named Menu is sought here, and Title inside it.
  // A Menu without a Title does not end the search.
  auto slash = path.find('/');
  auto name = std::string_view(path).substr(0, slash);
  for (auto& object : objects) {
    if (object->Name != name) continue;
    auto found = slash == std::string::npos ? object.get() : object->Find(path.substr(slash + 1));
    if (found) return found;
  }
  for (auto& object : objects)
    if (auto found = FindBelow(object->Children(), path)) return found;
  return nullptr;
}

// The object itself is not tried at first, but it can be found among its parent's children. The
// last step covers the roots of the scene.
SceneObject* ObjectFiles::FindOutwards(SceneObject& from, const std::string& path) {
  for (auto object = &from; object; object = object->Parent())
    if (auto found = FindBelow(object->Children(), path)) return found;
  return FindBelow(from.InScene()->Objects(), path);
}

std::vector<SceneObject*> ObjectFiles::Build(std::span<const ObjectPlan> plans, SceneObject* parent, Scene& scene) {
  std::vector<SceneObject*> objects;
  try {
    for (auto& plan : plans) {
      // Noted before Create runs, so that a failure inside it still destroys this object.
      objects.push_back(&Lifecycle::Place(Lifecycle::Make(plan.Name), parent, scene));
      Create(plan, *objects.back());
    }
    for (size_t i = 0; i < plans.size(); i++) Fill(plans[i], *objects[i]);
  } catch (...) {
    for (auto object : objects) object->Destroy();
    throw;
  }
  for (size_t i = 0; i < plans.size(); i++)
    if (plans[i].IsKept) objects[i]->Keep();
  return objects;
}

void ObjectFiles::Wake(std::span<const ObjectPlan> plans, const std::vector<SceneObject*>& objects) {
  for (size_t i = 0; i < plans.size(); i++) BeginBindings(plans[i], *objects[i]);
  Lifecycle::Wake(objects);
}

SceneObject& Template::Spawn(SceneObject* parent, const std::function<void(SceneObject&)>& prepare) const {
  if (!_data) throw std::logic_error("an empty template cannot be copied");
  auto scene = Scenes::Active();
  std::span<const ObjectPlan> plans(&_data->Root, 1);
  auto objects = ObjectFiles::Build(plans, parent, scene ? *scene : Scenes::Kept());
  // Comes after the file's values and before bindings and hooks, so what is set here replaces
  // those values and is there when the hooks run.
  if (prepare) prepare(*objects[0]);
  ObjectFiles::Wake(plans, objects);
  return *objects[0];
}

SceneObject& Template::Spawn(vec3 position, quat rotation, SceneObject* parent) const {
  return Spawn(parent, [&](SceneObject& object) {
    object.SetPosition(position);
    object.SetRotation(rotation);
  });
}

// The names used by OwnFields in the reader must stay in this list.
FIELDS(SceneObject, Name, Tag, Layer, LocalPosition, LocalRotation, LocalScale, SetActive)

}  // namespace engine
