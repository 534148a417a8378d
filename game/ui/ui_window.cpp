#include "game/ui/ui_window.h"

#include "game/ui/ui_pool.h"

FIELDS(UIWindow, Escapable, MultiTouch)

UIWindow* UIWindow::Get(::WindowName name) {
  static const Static<Ref<UIPool>> s_pool;
  if (!*s_pool) *s_pool = Scenes::FindFirst<UIPool>();
  return *s_pool ? (*s_pool)->GetWindow(name) : nullptr;
}

bool UIWindow::IsContextNull() const {
  auto holder = Object().Get<ContextHolder>();
  return !holder || !holder->Get();
}
