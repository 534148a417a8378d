/*
 * Connects a window's events to the overridable handlers of a view-model and remembers the window,
 * so that the view-model can ask about it later.
 */
#include "game/ui/window_context.h"

#include "game/ui/ui_navigation.h"

void WindowContext::FollowWindow(UIWindow& window) {
  _window = window;
  Listen(window.OnShowing, &WindowContext::OnShowing);
  Listen(window.OnShown, &WindowContext::OnShown);
  Listen(window.OnHiding, &WindowContext::OnHiding);
  Listen(window.OnHidden, &WindowContext::OnHidden);
  Listen(window.OnFocus, &WindowContext::OnFocus);
  Listen(window.OnDefocus, &WindowContext::OnDefocus);
  Listen(window.OnDequeueing, &WindowContext::OnDequeueing);
  Listen(window.OnDequeued, &WindowContext::OnDequeued);
}

void WindowContext::FollowWindow(WindowName name) {
  if (auto window = UIWindow::Get(name)) FollowWindow(*window);
}

void WindowContext::OnBack() { UINavigation::Pop(); }

// The reference is tested first, because the window may be destroyed while its view-model lives
// on.
bool WindowContext::IsWindowVisible() const { return _window && !_window->IsHidden(); }
