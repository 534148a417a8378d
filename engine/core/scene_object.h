#pragma once

namespace engine {

class Scene;
struct Stance;

struct SceneObject : Transform, Mortal {
  std::string Name, Tag;
  Names Layer;                             // if empty, the parent's layer
  bool IsCopy = false;                     // made from a template: painted as one thing, with everything below it
  std::shared_ptr<engine::Stance> Stance;  // for the timelines that move it: its state without them

  // Its lifetime.
  static SceneObject& Create(std::string name, SceneObject* parent = {});
  void Destroy(double seconds = 0);
  void Keep();  // survives scene loads
  ~SceneObject() override;

  // Whether it is running and visible.
  bool IsActive() const;
  bool IsActiveSelf() const { return _isActiveSelf; }
  void SetActive(bool isActive);

  Names EffectiveLayer() const;

  // Its place in the tree.
  SceneObject* Parent() const { return _parent; }
  SceneObject* Child(int index) const;         // none if out of range
  SceneObject* Find(const std::string& path);  // "Panel/Title", also ".."
  int ChildCount() const { return static_cast<int>(_children.size()); }
  int Index() const;
  void SetIndex(int index);
  void SetParent(SceneObject* parent, bool keepsPlace = false);
  const std::vector<std::unique_ptr<SceneObject>>& Children() const { return _children; }
  const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
  Scene* InScene() const;
  // Changes whenever the active objects and components at or below it change.
  int64_t Revision() const { return _revision; }

  // Its components.
  template <class T>
  T& Add() {
    auto component = std::make_unique<T>();
    auto& added = *component;
    Adopt(std::move(component));
    return added;
  }
  template <class T>
  T* Get() const {
    return static_cast<T*>(Own(KindOfComponent<T>));
  }
  // These search the object itself first, and parents before children. `all` includes inactive ones.
  template <class T>
  T* GetAbove() const {
    return static_cast<T*>(FirstAbove(KindOfComponent<T>));
  }
  template <class T>
  T* GetBelow(bool all = false) const {
    return static_cast<T*>(FirstBelow(KindOfComponent<T>, all));
  }
  template <class T>
  std::vector<T*> GetAll(bool all = false) const {
    std::vector<void*> found;
    Collect(KindOfComponent<T>, all, found);
    return AllAs<T>(found);
  }
  // The searches behind these functions, compiled only once for all kinds.
  void* Own(ComponentKind& kind) const;
  void* FirstAbove(ComponentKind& kind) const;
  void* FirstBelow(ComponentKind& kind, bool all) const;
  void Collect(ComponentKind& kind, bool all, std::vector<void*>& found) const;

  bool Call(const std::string& method, const Json& argument = {});  // calls it on each component that lists the method
  void Adopt(std::unique_ptr<Component> component);  // Created and Enabled run inside, unless the object is inactive

 private:
  friend struct Lifecycle;
  friend class Component;
  friend class Scene;
  SceneObject() = default;
  SceneObject* _parent = nullptr;
  Scene* _scene = nullptr;  // of objects without a parent
  std::vector<std::unique_ptr<SceneObject>> _children;
  std::vector<std::unique_ptr<Component>> _components;
  bool _isActiveSelf = true;
  bool _isBeingBuilt = false;  // its hooks run once it is complete
  int64_t _revision = 0;
  void Revise();
};

// The steps in the life of objects and components. For object files and Program.
struct Lifecycle {
  // Not in the tree yet: no hook runs before Place and Wake.
  static std::unique_ptr<SceneObject> Make(std::string name);
  static SceneObject& Put(std::unique_ptr<SceneObject> object, SceneObject& parent);  // while both are being built
  static SceneObject& Place(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene& scene);
  static void Wake(const std::vector<SceneObject*>& objects);  // Created of all new components below, then Enabled
  static void Move(SceneObject& object, Scene& scene);         // out of its parent

  // The steps of a frame, in their order.
  static void StartComponents();
  static void StepFrame();
  static void StepAnimate();
  static void StepLateFrame();
  static void FreeDestroyed();

 private:
  friend class Component;
  friend struct SceneObject;
  static void FinishBuilding(SceneObject& object);
  static void Create(SceneObject& object);
  static void Create(Component& component);
  static void Enable(SceneObject& object);
  static void Enable(Component& component);
  static void Disable(SceneObject& object);
  static void Disable(Component& component);
  static void EndLives(SceneObject& object);
  static void TakeLeave(SceneObject& object);
  static std::unique_ptr<SceneObject> Detach(SceneObject& object);
};

}  // namespace engine
