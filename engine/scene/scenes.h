#pragma once

namespace engine {

class Scene {
 public:
  std::string Name;
  int Number = -1;  // of those that are part of the program
  bool IsLoaded() const { return _isLoaded; }
  const std::vector<std::unique_ptr<SceneObject>>& Objects() const { return _objects; }

 private:
  friend struct SceneList;
  friend struct Lifecycle;
  friend struct SceneObject;
  bool _isLoaded = false;
  std::vector<std::unique_ptr<SceneObject>> _objects;
};

namespace Scenes {
// A scene is loaded in the next frame. The load is complete once Created and Enabled have run. Unless it is additional,
// all other scenes are removed first; kept objects stay.
Answer<> Load(const std::string& name, bool isAdditional = false);
Answer<> Unload(const std::string& name);
extern Event<Scene*, bool> OnLoaded;  // bool: additional

// Listing scenes.
std::vector<Scene*> All();   // the numbered ones
std::vector<Scene*> Open();  // those that are loaded, by time of loading
Scene* Get(const std::string& name);
Scene& Kept();  // holds what survives scene changes

// The scene for objects without a parent.
Scene* Active();
void SetActive(const std::string& name);
extern Event<Scene*, Scene*> OnActiveChanged;

void AddTag(const std::string& tag, const std::vector<std::string>& components);  // a tag of object files
void RemoveAll();                                                                 // for Program::Reset

// Finding objects and components.
std::vector<Scene*> Searched();                    // the kept objects, then the open scenes
SceneObject* FindObject(const std::string& path);  // the first name of the path may be at any depth
std::vector<void*> FindAll(ComponentKind& kind, bool all);
void* FindFirst(ComponentKind& kind, bool all);
template <class T>
std::vector<T*> FindAll(bool all = false) {
  return AllAs<T>(FindAll(KindOfComponent<T>, all));
}
template <class T>
T* FindFirst(bool all = false) {
  return static_cast<T*>(FindFirst(KindOfComponent<T>, all));
}
}  // namespace Scenes

}  // namespace engine
