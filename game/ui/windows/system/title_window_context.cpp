/*
 * Puts the logo where the scene's marker appears on the screen, if there is one, and closes the
 * door at each showing.
 */
#include "game/ui/windows/system/title_window_context.h"

#include "game/cafe/camera_manager.h"

FIELDS(TitleWindowContext, LogoPosition, IsDoorOpen)

void TitleWindowContext::OnShowing() {
  if (auto marker = Scenes::FindObject("LogoPosition"))
    LogoPosition.Set(vec3(vec2(CameraManager::Instance()->ScreenPointOf(marker->Position())), 0));
  IsDoorOpen.Set(false);
}
