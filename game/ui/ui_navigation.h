#pragma once

#include "game/ui/ui_window.h"

struct PushOptions {
  bool HidesBefore = false;              // the window below; otherwise it stays visible
  bool KeepsBeforeInteractable = false;  // when it stays visible
  float Duration = 0;                    // 0: the window's own
  bool IsImmediate = false;
  std::shared_ptr<Context> WindowContext = {};  // else the window's own
};

// The one stack of windows. The top one is the current window: it takes touches and the back button.
namespace UINavigation {

extern Event<WindowName> OnCurrentWindowChanged;
const std::vector<Ref<UIWindow>>& WindowStack();  // from the bottom to the top
UIWindow* Current();                              // or none
bool IsCurrent(WindowName name);
bool ContainsWindow(WindowName name);
int Count();

UIWindow* Push(WindowName name, const PushOptions& options = {});  // none if it is already on the stack
UIWindow* PushToTop(WindowName name);                              // even if it is already open below others
UIWindow* Pop(float duration = 0);                                 // the new top
void PopToRoot();
void PopAll();
UIWindow* PopUntil(WindowName name);  // the named one stays
UIWindow* PopWhile(WindowName name);  // the named one closes, too

void OpenHome();  // over the cafe floor
void OpenPhone(bool isPopAll = true);
void ClosePhone();
void AllowCamera(bool isAllowed);  // to be dragged and pinched behind the windows
void Reset();                      // forgets the windows; they are destroyed with their scene

}  // namespace UINavigation
