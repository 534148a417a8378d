#include "game/ui/windows/system/title_window_context.h"

#include "game/ui/ui_window.h"

FIELDS(TitleWindowContext, IsDoorOpen)

void TitleWindowContext::Initialize() {
  if (auto window = UIWindow::Get(WindowName::Title)) Listen(window->OnShowing, [this] { IsDoorOpen.Set(false); });
}
