#pragma once

#include "game/ui/ui_window.h"

// Base of view-models that follow a window: override the events that you need. A layout's own view-model follows its
// window automatically; one for a part or a cell of the window calls FollowWindow.
class WindowContext : public Context {
 public:
  void FollowWindow(UIWindow& window);
  void FollowWindow(WindowName name);  // does nothing while that window belongs to no loaded scene

  // Called for the back key while this is the view-model of the top window and no story runs. Closes the window.
  virtual void OnBack();

 protected:
  UIWindow* Window() const { return _window.Get(); }  // the one followed last, or none
  bool IsWindowVisible() const;                       // from the start of a show to the start of a hide

  // The window starts to appear, and has appeared: when it opens, and when a window that had hidden it closes.
  virtual void OnShowing() {}
  virtual void OnShown() {}

  // The window starts to disappear, and has disappeared: when it closes, and when another one hides it.
  virtual void OnHiding() {}
  virtual void OnHidden() {}

  // The window has become the top of the stack, or no longer is.
  virtual void OnFocus() {}
  virtual void OnDefocus() {}

  // The window starts to close, and has closed.
  virtual void OnDequeueing() {}
  virtual void OnDequeued() {}

 private:
  Ref<UIWindow> _window;
};

// Disposes a view-model inside another one, if there is one.
template <class T>
void DisposePart(const Property<std::shared_ptr<T>>& part) {
  if (auto context = part.Get()) context->Dispose();
}
