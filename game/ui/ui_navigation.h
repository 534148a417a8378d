#pragma once

#include "game/ui/ui_window.h"

struct PushOptions {
  bool HidesBefore = false;              // the window below; otherwise it stays visible
  bool KeepsBeforeInteractable = false;  // when it stays visible
  float Duration = 0;
  std::shared_ptr<Context> Context = {};  // else the registered one
};

// The stack of windows.
namespace UINavigation {

extern Event<WindowName> OnCurrentWindowChanged;
UIWindow* Current();  // the top one, or none
bool ContainsWindow(WindowName name);
UIWindow* Push(WindowName name, const PushOptions& options = {});  // none when it is on the stack already
UIWindow* Pop(float duration = 0);
void PopAll();
UIWindow* PopUntil(WindowName name);  // the named one stays
void PopWhile(WindowName name);       // it goes, too
void OpenPhone(bool isPopAll = false), ClosePhone();
void Reset();

}  // namespace UINavigation
