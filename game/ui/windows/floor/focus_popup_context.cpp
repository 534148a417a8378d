/*
 * Passes the back key to the focus window, which then closes the stack.
 */
#include "game/ui/windows/floor/focus_popup_context.h"

#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"

void FocusPopupContext::OnBack() { ContextOf<FocusModeWindowContext>()->LeaveFocusMode(); }
