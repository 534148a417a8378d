#include "game/ui/windows/system/title_window_context.h"

#include "game/cafe/camera_manager.h"
#include "game/ui/ui_window.h"

FIELDS(TitleWindowContext, LogoPosition, IsDoorOpen)

void TitleWindowContext::Initialize() {
  if (auto window = UIWindow::Get(WindowName::Title)) Listen(window->OnShowing, &TitleWindowContext::OnShowing);
}

void TitleWindowContext::OnShowing() {
  if (auto marker = Scenes::FindObject("LogoPosition"))
    LogoPosition.Set(vec3(vec2(CameraManager::Instance()->ScreenPointOf(marker->Position())), 0));
  IsDoorOpen.Set(false);
}
