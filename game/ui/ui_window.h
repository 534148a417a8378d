#pragma once

#include "game/ui/window_name.h"

// What every window object can do: appear, leave, take touches.
class UIContainer : public Component {
 public:
  Event<> OnShowing, OnShown, OnHiding, OnHidden;  // a show or hide starts, has finished
  Event<> OnFocus, OnDefocus;                      // it became the top of the stack, or is so no more
  Event<> OnDequeueing, OnDequeued;                // it leaves the stack

  bool IsShown() const { return _isShown; }
  void Show(float duration) { ShowImmediate(); }
  void ShowImmediate() { _isShown = true; }
  void Hide(float duration, bool isDequeue) { HideImmediate(isDequeue); }
  void HideImmediate(bool isDequeue) { _isShown = false; }
  void SetInteractable(bool isInteractable) {}

 private:
  bool _isShown = false;
};

class UIWindow : public UIContainer {
 public:
  ::WindowName WindowName{};
  static UIWindow* Get(::WindowName name) { return nullptr; }  // from the scene's windows, or none
};
