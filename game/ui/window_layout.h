#pragma once

#include "game/ui/window_name.h"

// A file in content/windows/ that begins with <window name="Roasting" scenes="Roastery">. The window is there while one
// of its scenes is loaded; "Cafe" stands for Cafe0, Cafe1 and so on. Without `scenes` it is there always.
struct WindowLayout {
  WindowName Name;
  std::string Address;
  std::optional<std::vector<std::string>> SceneNames;

  static std::vector<WindowLayout> ReadAll();  // in the order of WindowName
  bool BelongsToLoadedScene() const;
};
