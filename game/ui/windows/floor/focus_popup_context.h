#pragma once

#include "game/ui/window_context.h"

// Base of view-models of windows that lie over the focus mode and belong to the thing in focus: the back key leaves
// both.
class FocusPopupContext : public WindowContext {
 public:
  void OnBack() override;
};
