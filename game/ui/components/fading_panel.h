#pragma once

#include "game/ui/ui_container.h"

// A part of a window that opens and closes softly: <FadingPanel setActive="{IsOpen}"/>, in an object with
// active="false".
class FadingPanel : public UIContainer {
 public:
  void SetActive(bool isActive);
};
