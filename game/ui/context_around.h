#pragma once

// The nearest view-model of this kind around an element.
template <class T>
std::shared_ptr<T> ContextAround(const SceneObject& element) {
  for (auto around = &element; around; around = around->Parent())
    if (auto holder = around->Get<ContextHolder>())
      if (auto context = std::dynamic_pointer_cast<T>(holder->Get())) return context;
  return nullptr;
}
