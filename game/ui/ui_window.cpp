#include "game/ui/ui_window.h"

#include "game/ui/ui_pool.h"

FIELDS(UIWindow, Escapable, MultiTouch)

UIWindow* UIWindow::Get(::WindowName name) {
  auto pool = Scenes::FindFirst<UIPool>();
  return pool ? pool->GetWindow(name) : nullptr;
}

bool UIWindow::IsContextNull() const {
  auto holder = Object().Get<ContextHolder>();
  return !holder || !holder->Get();
}
