/*
 * Looks up what lies under the pointer at the moment of the call.
 */
#include "game/foundation/ui_util.h"

bool UIUtil::IsPointerOverUIElement() { return Canvas::At(Input::Pointer(), "UI"); }
std::vector<SceneObject*> UIUtil::GetEventSystemRaycastResults() { return Canvas::AllAt(Input::Pointer()); }
