#pragma once

namespace engine {

// A class or an interface by which components are searched. Searching a scene checks thousands of components, and a
// failed cast is slow, so this remembers which classes are not of its kind.
class ComponentKind {
 public:
  using Cast = void* (*)(Component*);
  explicit constexpr ComponentKind(Cast cast) : _cast(cast) {}

  // The component as this kind; none if it is of another kind, or has been destroyed.
  void* Of(Component& component) {
    auto type = &typeid(component);
    auto& stranger = _strangers[reinterpret_cast<uintptr_t>(type) % _strangers.size()];
    if (stranger == type) return nullptr;
    auto found = _cast(&component);
    if (!found) stranger = type;
    return component.IsOver() ? nullptr : found;
  }

 private:
  Cast _cast;
  std::array<const std::type_info*, 127> _strangers{};  // each in a slot given by its address
};

template <class T>
inline constinit ComponentKind KindOfComponent([](Component* component) -> void* {
  return dynamic_cast<std::remove_const_t<T>*>(component);
});

// The result of a search, as the type that was searched for.
template <class T>
std::vector<T*> AllAs(const std::vector<void*>& found) {
  std::vector<T*> all(found.size());
  for (size_t i = 0; i < found.size(); i++) all[i] = static_cast<T*>(found[i]);
  return all;
}

}  // namespace engine
