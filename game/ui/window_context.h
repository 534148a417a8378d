#pragma once

#include "game/ui/ui_window.h"

// Base of view-models that live with a window: override what you want to hear of it. The one that a layout names
// follows its window from the start; a part or a cell of the window calls FollowWindow.
class WindowContext : public Context {
 public:
  void FollowWindow(UIWindow& window);
  void FollowWindow(WindowName name);  // nothing while that window belongs to no loaded scene

  // The back key, while this is the view-model of the top window and no story runs. Closes the window.
  virtual void OnBack();

 protected:
  UIWindow* Window() const { return _window.Get(); }  // the one followed last, or none
  bool IsWindowVisible() const;                       // from the start of a show to the start of a hide

  // A show starts and ends: when the window opens, and when one that had hidden it closes.
  virtual void OnShowing() {}
  virtual void OnShown() {}

  // A hide starts and ends: when the window closes, and when another one hides it.
  virtual void OnHiding() {}
  virtual void OnHidden() {}

  // It has become the top of the stack, or is so no more.
  virtual void OnFocus() {}
  virtual void OnDefocus() {}

  // It starts to close, and has closed.
  virtual void OnDequeueing() {}
  virtual void OnDequeued() {}

 private:
  Ref<UIWindow> _window;
};

// Ends a view-model within another one, if it was made.
template <class T>
void DisposePart(const Property<std::shared_ptr<T>>& part) {
  if (auto context = part.Get()) context->Dispose();
}
