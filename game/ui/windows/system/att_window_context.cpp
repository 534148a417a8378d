/*
 * Fills the title, detail and button texts of this window from the localized UI_Att entries when
 * it is initialized.
 */
#include "game/ui/windows/system/att_window_context.h"

#include "texts/UI.h"

FIELDS(AttWindowContext, TitleText, DetailText, ContinueText, PressContinue)

void AttWindowContext::Initialize() {
  TitleText.Set(ScriptLocalization::UI_Att::Title());
  DetailText.Set(ScriptLocalization::UI_Att::Detail());
  ContinueText.Set(ScriptLocalization::UI_Att::Continue());
}
