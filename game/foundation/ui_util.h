#pragma once

namespace UIUtil {

bool IsPointerOverUIElement();  // something on the layer "UI", such as a window, takes the touch
std::vector<SceneObject*> GetEventSystemRaycastResults();  // all elements under the pointer, the topmost first

// Calls the action with each T above the object, from its parent up: a cell passes its drags on to the list around it.
template <class T, class F>
void RouteUIEventToParents(const SceneObject& object, F action) {
  for (auto parent = object.Parent(); parent; parent = parent->Parent())
    for (auto& component : parent->Components())
      if (auto handler = dynamic_cast<T*>(component.get())) action(*handler);
}

}  // namespace UIUtil
