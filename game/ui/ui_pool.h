#pragma once

#include "game/ui/ui_window.h"

// The window objects of the loaded scenes, in the UI scene.
class UIPool : public Component {
 public:
  UIWindow* GetWindow(WindowName name) const;

  void Enabled() override;

 private:
  void Refresh();
  void Create(WindowName name);
  std::map<WindowName, Ref<UIWindow>> _windows;
};
