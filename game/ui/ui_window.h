#pragma once

#include "game/ui/ui_container.h"
#include "game/ui/window_name.h"

// A window that the stack knows by name.
class UIWindow : public UIContainer {
 public:
  ::WindowName WindowName{};
  std::vector<std::string> Scenes;  // see WindowLayout
  bool Escapable = false;           // the back button may act on it

  static UIWindow* Get(::WindowName name);        // from the scene's pool, or none
  std::shared_ptr<Context> BoundContext() const;  // or none
  bool IsContextNull() const { return !BoundContext(); }
};
