#pragma once

namespace engine {

// A class or an interface by which components are looked for. A search of a scene asks thousands of components, and a
// cast that fails is slow, so it remembers the classes that are not of its kind.
class ComponentKind {
 public:
  using Cast = void* (*)(Component*);
  explicit constexpr ComponentKind(Cast cast) : _cast(cast) {}

  // As one of this kind; none if it is not, or has been destroyed.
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
  std::array<const std::type_info*, 127> _strangers{};  // each in the place that its address gives it
};

template <class T>
inline constinit ComponentKind KindOfComponent([](Component* component) -> void* {
  return dynamic_cast<std::remove_const_t<T>*>(component);
});

// What a search has found, as what it has looked for.
template <class T>
std::vector<T*> AllAs(const std::vector<void*>& found) {
  std::vector<T*> all(found.size());
  for (size_t i = 0; i < found.size(); i++) all[i] = static_cast<T*>(found[i]);
  return all;
}

}  // namespace engine
