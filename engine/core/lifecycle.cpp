/*
 * Takes scene objects and components from building to destruction. Wake creates and enables a
 * batch of object trees; enabling queues unstarted components for StartComponents, which hands
 * them to the three lists that the step methods walk every frame. Destroying has two phases:
 * Destroy ends the lives and parks the owning pointers in s_steps, and FreeDestroyed later runs
 * the Disabled and Destroyed hooks and frees the memory. The step lists hold Refs, so a destroyed
 * component reads as empty there as soon as its life ends.
 */
namespace engine {
namespace {

struct Steps {
  std::vector<Ref<Component>> ToStart, Frame, Animate, LateFrame;
  // These own what is destroyed but not yet freed, so a hook that destroys its own component or
  // object still runs on valid memory.
  std::vector<std::unique_ptr<Component>> DyingComponents;
  std::vector<std::unique_ptr<SceneObject>> DyingObjects;
  // Handed out as components are created. StartComponents sorts by it, so Started hooks follow the
  // order of creation even if components were enabled in another order.
  int64_t NextOrder = 1;
};
Static<Steps> s_steps;

// An exception from a hook is logged with the object's name.
template <class Hook>
void RunHook(Component& component, const char* name, Hook hook) {
  try {
    hook(component);
  } catch (...) {
    Log::Caught(fmt::format("{}: {}", component.Object().Name, name));
  }
}

}  // namespace

std::unique_ptr<SceneObject> Lifecycle::Make(std::string name) {
  std::unique_ptr<SceneObject> object(new SceneObject());
  object->Name = std::move(name);
  // Stays set until Wake reaches the object through FinishBuilding.
  object->_isBeingBuilt = true;
  return object;
}

SceneObject& Lifecycle::Put(std::unique_ptr<SceneObject> object, SceneObject& parent) {
  object->_parent = &parent;
  parent.Revise();
  return *parent._children.emplace_back(std::move(object));
}

// A child records its parent and a root records its scene. Detach uses the same rule to find the
// list that owns an object.
SceneObject& Lifecycle::Place(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene& scene) {
  if (parent) return Put(std::move(object), *parent);
  object->_scene = &scene;
  return *scene._objects.emplace_back(std::move(object));
}

void Lifecycle::FinishBuilding(SceneObject& object) {
  object._isBeingBuilt = false;
  for (auto& child : object._children) FinishBuilding(*child);
}

// Goes over the batch in separate passes, so an Enabled hook run from here can count on Created
// having run on the other active objects of the batch. The raw pointers stay valid if a hook calls
// Destroy on one of them, because that only parks it.
void Lifecycle::Wake(const std::vector<SceneObject*>& objects) {
  for (auto object : objects) FinishBuilding(*object);
  for (auto object : objects)
    if (object->IsActive()) Create(*object);
  for (auto object : objects)
    if (object->IsActive()) Enable(*object);
}

// Hooks may add, move and destroy objects, so loops go by index and check that each object is still alive.
void Lifecycle::Create(SceneObject& object) {
  // An inactive object cuts off everything below it. Components go before children, so a parent's
  // Created hooks run ahead of its children's.
  if (!object._isActiveSelf || object.IsOver()) return;
  for (size_t i = 0; i < object._components.size(); i++) Create(*object._components[i]);
  for (size_t i = 0; i < object._children.size(); i++) Create(*object._children[i]);
}

void Lifecycle::Create(Component& component) {
  // The flag is set before the hook runs, so a hook that leads back here cannot run Created a
  // second time.
  if (component.IsOver() || std::exchange(component._isCreated, true)) return;
  component._order = s_steps->NextOrder++;
  RunHook(component, "Created", [](Component& c) { c.Created(); });
  // A pending change is passed on only once Created has run.
  if (std::exchange(component._isChanged, false)) component.TellChanged();
}

void Lifecycle::Enable(SceneObject& object) {
  if (!object._isActiveSelf || object.IsOver()) return;
  for (size_t i = 0; i < object._components.size(); i++) Enable(*object._components[i]);
  for (size_t i = 0; i < object._children.size(); i++) Enable(*object._children[i]);
}

void Lifecycle::Enable(Component& component) {
  if (component.IsOver() || !component._isCreated || !component._isEnabled) return;
  if (std::exchange(component._isRunning, true)) return;
  // _waitsForStart keeps a component from being queued twice when it is disabled and enabled again
  // before its start.
  if (!component._isStarted && !std::exchange(component._waitsForStart, true)) s_steps->ToStart.push_back(&component);
  RunHook(component, "Enabled", [](Component& c) { c.Enabled(); });
}

void Lifecycle::Disable(SceneObject& object) {
  for (size_t i = 0; i < object._components.size(); i++) Disable(*object._components[i]);
  for (size_t i = 0; i < object._children.size(); i++) Disable(*object._children[i]);
}

void Lifecycle::Disable(Component& component) {
  // Only a running component passes, so Disabled follows an earlier Enabled and repeated calls do
  // nothing. Its routines are stopped before the hook runs.
  if (!std::exchange(component._isRunning, false)) return;
  component.StopRoutines();
  RunHook(component, "Disabled", [](Component& c) { c.Disabled(); });
}

void Lifecycle::StartComponents() {
  auto& steps = *s_steps;
  // Empty references sort as 0, ahead of the real orders, which begin at 1; the loop then skips
  // them.
  std::ranges::stable_sort(steps.ToStart, {}, [](auto& component) { return component ? component->_order : 0; });
  for (size_t i = 0; i < steps.ToStart.size(); i++) {  // objects made in a Started hook join the end of the list
    auto component = steps.ToStart[i].Get();
    if (!component) continue;
    component->_waitsForStart = false;
    // It was disabled while it waited. It leaves the queue here, and since _waitsForStart is
    // already cleared, the next Enable queues it again.
    if (!component->_isRunning) continue;
    component->_isStarted = true;
    // It joins all three lists whichever hooks it has. StepAll calls the hook and afterwards drops
    // the component from a list if hasHook is false.
    steps.Frame.push_back(component);
    steps.Animate.push_back(component);
    steps.LateFrame.push_back(component);
    RunHook(*component, "Started", [](Component& c) { c.Started(); });
  }
  steps.ToStart.clear();
}

namespace {
template <class Hook>
void StepAll(std::vector<Ref<Component>> Steps::* list, bool (*isRunning)(Component&), bool (*hasHook)(Component&),
             const char* name, Hook hook) {
  auto& components = (*s_steps).*list;
  bool isTidy = true;
  // The count is fixed first, so components that join the list during this pass are not stepped in
  // it.
  for (size_t i = 0, count = components.size(); i < count; i++) {
    auto component = components[i].Get();
    if (!component) {
      isTidy = false;
      continue;
    }
    // A disabled component keeps its place in the list, so it steps in the same order once it runs
    // again.
    if (!isRunning(*component)) continue;
    RunHook(*component, name, hook);
    // The reference is read again because the hook may have destroyed its own component.
    if (!components[i] || !hasHook(*component)) isTidy = false;
  }
  // Removal waits until the loop is over, as erasing earlier would shift the indexes.
  if (!isTidy) std::erase_if(components, [&](auto& component) { return !component || !hasHook(*component); });
}
}  // namespace

void Lifecycle::StepFrame() {
  StepAll(
      &Steps::Frame, [](Component& c) { return c._isRunning; }, [](Component& c) { return c._hasFrame; }, "Frame",
      [](Component& c) { c.Frame(); });
}
void Lifecycle::StepAnimate() {
  StepAll(
      &Steps::Animate, [](Component& c) { return c._isRunning; }, [](Component& c) { return c._hasAnimate; }, "Animate",
      [](Component& c) { c.Animate(); });
}
void Lifecycle::StepLateFrame() {
  StepAll(
      &Steps::LateFrame, [](Component& c) { return c._isRunning; }, [](Component& c) { return c._hasLateFrame; },
      "LateFrame", [](Component& c) { c.LateFrame(); });
}

// Ends the lives of the whole tree before its Disabled and Destroyed hooks run, so references to
// any part of it are already empty in those hooks.
void Lifecycle::EndLives(SceneObject& object) {
  object.EndLife();
  for (auto& component : object._components) {
    component->EndLife();
    component->EndAll();
  }
  for (auto& child : object._children) EndLives(*child);
}

// Disabled runs from the top down and Destroyed from the bottom up. A parent P with a child C
// gives P Disabled, C Disabled, C Destroyed, P Destroyed.
void Lifecycle::TakeLeave(SceneObject& object) {
  for (auto& component : object._components) Disable(*component);
  for (auto& child : object._children) TakeLeave(*child);
  for (auto& component : object._components)
    if (component->_isCreated) RunHook(*component, "Destroyed", [](Component& c) { c.Destroyed(); });
}

// The object must be in the list of its parent or its scene, since the result of the search is
// used without a check. The caller receives ownership.
std::unique_ptr<SceneObject> Lifecycle::Detach(SceneObject& object) {
  auto& siblings = object._parent ? object._parent->_children : object._scene->_objects;
  auto place = std::ranges::find(siblings, &object, [](auto& sibling) { return sibling.get(); });
  auto detached = std::move(*place);
  siblings.erase(place);
  if (object._parent) object._parent->Revise();
  object._parent = nullptr;
  object._scene = nullptr;
  return detached;
}

void Lifecycle::Move(SceneObject& object, Scene& scene) {
  // Put gives a child no scene of its own, so moving a child makes it a root, even within the
  // scene it is already in.
  if (object._scene != &scene) Place(Detach(object), nullptr, scene);
}

void SceneObject::Destroy(double seconds) {
  if (IsOver()) return;
  if (seconds > 0) {
    // The timer holds a reference rather than a plain pointer. If the object is destroyed sooner,
    // the tween ends without calling OnEnd.
    Ref<SceneObject> self(this);
    Tween::Start(seconds, [](float) {}, [self] { return bool(self); }).OnEnd([self] { self->Destroy(); });
    return;
  }
  Lifecycle::EndLives(*this);
  s_steps->DyingObjects.push_back(Lifecycle::Detach(*this));
}

void Component::Destroy() {
  if (IsOver()) return;
  // The life ends first, so a call that leads back to Destroy returns at once.
  EndLife();
  EndAll();
  auto& components = _object->_components;
  auto place = std::ranges::find(components, this, [](auto& component) { return component.get(); });
  _object->Revise();
  s_steps->DyingComponents.push_back(std::move(*place));
  components.erase(place);
}

void Lifecycle::FreeDestroyed() {
  auto& steps = *s_steps;
  while (!steps.DyingComponents.empty() || !steps.DyingObjects.empty()) {  // the hooks that run now may destroy more
    // The lists are taken out before the loops because hooks may add to them. The batch is freed
    // at the end of each round, after all of its hooks have run.
    auto components = std::exchange(steps.DyingComponents, {});
    auto objects = std::exchange(steps.DyingObjects, {});
    for (auto& component : components) {
      Disable(*component);
      if (component->_isCreated) RunHook(*component, "Destroyed", [](Component& c) { c.Destroyed(); });
    }
    for (auto& object : objects) TakeLeave(*object);
  }
}

}  // namespace engine
