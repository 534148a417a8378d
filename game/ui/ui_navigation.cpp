#include "game/ui/ui_navigation.h"

namespace UINavigation {

Event<WindowName> OnCurrentWindowChanged;

UIWindow* Current() { return nullptr; }
bool ContainsWindow(WindowName name) { return false; }
UIWindow* Push(WindowName name, const PushOptions& options) {
  Log::Info("[UINavigation] {} would open", EnumName(name));
  return nullptr;
}
UIWindow* Pop(float duration) { return nullptr; }
void PopAll() {}
UIWindow* PopUntil(WindowName name) { return nullptr; }
void PopWhile(WindowName name) {}
void OpenPhone(bool isPopAll) {}
void ClosePhone() {}
void Reset() {}

}  // namespace UINavigation
