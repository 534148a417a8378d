#pragma once

#include "game/ui/window_name.h"

// A file in content/windows/ that begins with <window name="Roasting" scenes="Roastery">. The window exists while one
// of its scenes is loaded; "Cafe" means Cafe0, Cafe1 and so on. Without `scenes` it always exists.
struct WindowLayout {
  WindowName Name;
  std::string Address;
  std::optional<std::vector<std::string>> SceneNames;

  static std::vector<WindowLayout> ReadAll();  // in the order of WindowName
  bool BelongsToLoadedScene() const;
};
