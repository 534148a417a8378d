#pragma once

#include "game/ui/window_context.h"

// Base of popups above the focus mode that belong to the object in focus: the back key closes both.
class FocusPopupContext : public WindowContext {
 public:
  void OnBack() override;
};
