/*
 * Finds windows by name through a remembered pool, and reads their bound view-models.
 */
#include "game/ui/ui_window.h"

#include "game/ui/ui_pool.h"

FIELDS(UIWindow, Scenes, Escapable)

UIWindow* UIWindow::Get(::WindowName name) {
  static const Static<Ref<UIPool>> s_pool;
  // Searched again once the remembered pool has been destroyed.
  if (!*s_pool) *s_pool = engine::Scenes::FindFirst<UIPool>();
  return *s_pool ? (*s_pool)->GetWindow(name) : nullptr;
}

std::shared_ptr<Context> UIWindow::BoundContext() const {
  auto holder = Object().Get<ContextHolder>();
  return holder ? holder->Get() : nullptr;
}
