/*
 * Keeps the list of scenes and changes which of them are open. Load and Unload merely queue a
 * request and return an Answer; the work is done when FinishLoads runs, so objects are not
 * destroyed under the code that asked. A scene stays in Known after it is removed, which keeps
 * pointers to it valid. Searches go through the kept objects first, then the open scenes by time
 * of loading.
 */
#include "engine/assets/bundle_cache.h"
#include "engine/scene/file_element.h"
#include "engine/scene/object_tree.h"

namespace engine {

struct SceneList {
  struct Request {
    std::string Name;
    bool IsLoad, IsAdditional;
    Answer<> Done;
  };
  Scene Kept;
  std::vector<std::unique_ptr<Scene>> Known;  // all scenes that have a number or were loaded
  std::vector<Scene*> Open;                   // by time of loading
  std::vector<Request> Requests;
  Scene* Active = nullptr;
  bool IsListed = false;

  Scene* Find(const std::string& name) {
    auto scene = std::ranges::find(Known, name, [](auto& known) { return known->Name; });
    return scene == Known.end() ? nullptr : scene->get();
  }
  // Does not look for a scene that already has this name. A number of -1 stands for none, and All
  // leaves such scenes out.
  Scene& Add(const std::string& name, int number) {
    auto& scene = *Known.emplace_back(std::make_unique<Scene>());
    scene.Name = name;
    scene.Number = number;
    return scene;
  }

  void SetActive(Scene* scene) {
    if (auto old = std::exchange(Active, scene); old != scene) Scenes::OnActiveChanged.Raise(old, scene);
  }
  void Remove(Scene& scene) {
    while (!scene._objects.empty()) scene._objects.back()->Destroy();
    scene._isLoaded = false;
    std::erase(Open, &scene);
  }

  void Load(const std::string& name, bool isAdditional) {
    Scene built;  // a file with a mistake changes nothing
    auto plans = ObjectFiles::ReadScene(name);
    // References are resolved within `built`, so they reach just the objects of this file.
    auto objects = ObjectFiles::Build(plans, nullptr, built);
    auto known = Find(name);
    auto& scene = known ? *known : Add(name, -1);
    // Goes through a copy, because Remove takes scenes out of Open. An additional load removes
    // just the same scene, if it is open, and so reloads it.
    for (auto open : std::vector(Open))
      if (!isAdditional || open == &scene) Remove(*open);
    Lifecycle::FreeDestroyed();  // singletons are gone before their successors are made
    while (!built._objects.empty()) Lifecycle::Move(*built._objects.front(), scene);
    scene._isLoaded = true;
    Open.push_back(&scene);
    if (!isAdditional || !Active) SetActive(&scene);
    // By now the objects are in their final scene and the active scene is settled, so the hooks
    // see the finished state.
    ObjectFiles::Wake(plans, objects);
    Scenes::OnLoaded.Raise(&scene, isAdditional);
  }
  void Unload(const std::string& name) {
    auto scene = Find(name);
    if (!scene || !scene->_isLoaded) throw std::runtime_error(fmt::format("the scene {} is not loaded", name));
    Remove(*scene);
    // With A, B and C open in that order and A active, unloading A makes C active.
    if (Active == scene) SetActive(Open.empty() ? nullptr : Open.back());
  }
  void FinishRequests() {
    // The list is emptied first: a request made during a load waits for the next call. A failure
    // goes to its own Answer, and the remaining requests are still carried out.
    for (auto& request : std::exchange(Requests, {})) {
      try {
        if (request.IsLoad)
          Load(request.Name, request.IsAdditional);
        else
          Unload(request.Name);
        request.Done.Give();
      } catch (...) {
        request.Done.Fail(std::current_exception());
      }
    }
  }
};

namespace {

Static<SceneList> s_scenes;

Answer<> Ask(const std::string& name, bool isLoad, bool isAdditional) {
  Answer<> done;
  s_scenes->Requests.push_back({name, isLoad, isAdditional, done});
  return done;
}

Scene& Loaded(const std::string& name) {
  auto scene = Scenes::Get(name);
  if (!scene || !scene->IsLoaded()) throw std::runtime_error(fmt::format("the scene {} is not loaded", name));
  return *scene;
}

}  // namespace

namespace Scenes {

Event<Scene*, bool> OnLoaded;
Event<Scene*, Scene*> OnActiveChanged;

Answer<> Load(const std::string& name, bool isAdditional) { return Ask(name, true, isAdditional); }
Answer<> Unload(const std::string& name) { return Ask(name, false, false); }

std::vector<Scene*> All() {
  // The flag is set before the files are read, so they are gone through once, even if one of them
  // fails. Scenes without a number or in a bundle are not added.
  if (!std::exchange(s_scenes->IsListed, true))
    for (auto& path : ObjectFiles::PathsIn("scenes"))
      Log::Guard("Scenes", [&] {
        if (!BundleCache::BundlesWith(path).empty()) return;
        if (auto number = ObjectFiles::RootOf(path).Find("number"))
          s_scenes->Add(ObjectFiles::AddressOf(path), static_cast<int>(ReadWhole(number->Value, 0, INT_MAX)));
      });
  std::vector<Scene*> numbered;
  for (auto& scene : s_scenes->Known)
    if (scene->Number >= 0) numbered.push_back(scene.get());
  std::ranges::sort(numbered, {}, &Scene::Number);
  return numbered;
}

std::vector<Scene*> Open() { return s_scenes->Open; }
// Calls All first, so that numbered scenes are known before they were ever loaded. The result may
// therefore be a scene that is not open.
Scene* Get(const std::string& name) {
  All();
  return s_scenes->Find(name);
}
Scene* Active() { return s_scenes->Active; }
void SetActive(const std::string& name) { s_scenes->SetActive(&Loaded(name)); }
Scene& Kept() { return s_scenes->Kept; }

std::vector<Scene*> Searched() {
  auto scenes = Open();
  scenes.insert(scenes.begin(), &Kept());
  return scenes;
}

SceneObject* FindObject(const std::string& path) {
  for (auto scene : Searched())
    if (auto found = ObjectFiles::FindBelow(scene->Objects(), path)) return found;
  return nullptr;
}

std::vector<void*> FindAll(ComponentKind& kind, bool all) {
  std::vector<void*> found;
  for (auto scene : Searched())
    for (auto& object : scene->Objects()) object->Collect(kind, all, found);
  return found;
}

void* FindFirst(ComponentKind& kind, bool all) {
  for (auto scene : Searched())
    for (auto& object : scene->Objects())
      if (auto found = object->FirstBelow(kind, all)) return found;
  return nullptr;
}

void RemoveAll() {
  // Open returns a copy, which Remove does not shorten while the loop runs.
  for (auto scene : Open()) s_scenes->Remove(*scene);
  s_scenes->Remove(s_scenes->Kept);
}

}  // namespace Scenes

void FrameSteps::FinishLoads() { s_scenes->FinishRequests(); }

}  // namespace engine
