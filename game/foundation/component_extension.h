#pragma once

namespace ComponentExtension {

template <class T>
T& GetOrAdd(SceneObject& object) {
  T* component = object.Get<T>();
  return component ? *component : object.Add<T>();
}

// The T of each direct child that has one.
template <class T>
std::vector<T*> GetComponentsOnlyInChildren_NonRecursive(const SceneObject& parent) {
  std::vector<T*> found;
  for (auto& child : parent.Children())
    if (T* component = child->Get<T>()) found.push_back(component);
  return found;
}

}  // namespace ComponentExtension
