/*
 * Keeps the window objects in step with the container's list of valid windows: a refresh destroys
 * the objects of windows that are no longer valid and spawns the missing ones. A spawned window is
 * tied to its view-model and stays inactive until something shows it, unless it is marked
 * VisibleOnAwake.
 */
#include "game/ui/ui_pool.h"

#include "game/foundation/component_extension.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context.h"
#include "game/ui/window_context_container.h"

FIELDS(UIPool)

UIWindow* UIPool::GetWindow(WindowName name) const {
  auto window = _windows.find(name);
  return window == _windows.end() ? nullptr : window->second.Get();
}

void UIPool::Enabled() {
  Listen(WindowContextContainer::Instance()->OnContextRefreshed, &UIPool::Refresh);
  // Catches up with refreshes from before this pool was listening.
  Refresh();
}

void UIPool::Refresh() {
  auto& valid = WindowContextContainer::Instance()->ValidWindows();
  std::erase_if(_windows, [&](auto& entry) {
    // An entry whose object was destroyed elsewhere is dropped as well, so the loop below loads it
    // again.
    if (std::ranges::find(valid, entry.first) != valid.end() && entry.second) return false;
    // Popped before it is destroyed, so that the window beneath gets its focus back.
    if (entry.second && UINavigation::Current() == entry.second.Get()) UINavigation::Pop();
    if (entry.second) entry.second->Object().Destroy();
    return true;
  });
  for (auto name : valid)
    if (!_windows.contains(name)) LoadWindowExplicitly(name);
}

void UIPool::LoadWindowExplicitly(WindowName name) {
  if (GetWindow(name)) {
    Log::Warning("Window({}) already exists", EnumName(name));
    return;
  }
  auto layout = WindowContextContainer::Instance()->TemplateOf(name);
  if (!layout) {
    Log::Error("[UIPool] {} has no layout", EnumName(name));
    return;
  }
  auto& object = layout.Spawn(&Object());
  auto& window = ComponentExtension::GetOrAdd<UIWindow>(object);
  window.WindowName = name;
  _windows[name] = window;
  auto context = WindowContextContainer::Instance()->Get(name);
  if (auto follower = std::dynamic_pointer_cast<WindowContext>(context)) follower->FollowWindow(window);
  if (!window.VisibleOnAwake) {
    object.SetActive(false);
    return;
  }
  // Push would bind the view-model, but this window appears without it.
  if (auto holder = object.Get<ContextHolder>()) holder->Set(context);
  window.ShowImmediate();
}
