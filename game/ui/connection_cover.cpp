/*
 * Opens, closes and queries the connection window directly, without the navigation stack; if there
 * is no such window, nothing happens and IsShown is false.
 */
#include "game/ui/connection_cover.h"

#include "game/ui/ui_window.h"

void ConnectionCover::Show() {
  if (auto window = UIWindow::Get(WindowName::Connection)) window->ShowImmediate();
}

void ConnectionCover::Hide() {
  if (auto window = UIWindow::Get(WindowName::Connection)) window->HideImmediate(false);
}

bool ConnectionCover::IsShown() {
  auto window = UIWindow::Get(WindowName::Connection);
  return window && !window->IsHidden();
}
