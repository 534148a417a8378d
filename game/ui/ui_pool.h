#pragma once

#include "game/ui/ui_window.h"

// The window objects of the loaded scenes, in the UI scene.
class UIPool : public Component {
 public:
  UIWindow* GetWindow(WindowName name) const;
  void LoadWindowExplicitly(WindowName name);  // a window of another scene stays until the next scene is loaded

  void Enabled() override;

 private:
  void Refresh();
  std::map<WindowName, Ref<UIWindow>> _windows;
};
