#include "game/ui/windows/home/phone_app.h"

#include "game/ui/ui_navigation.h"

const PhoneApp* PhoneApp::Find(AppType type) {
  auto& apps = Announced<PhoneApp>();
  auto app = std::ranges::find(apps, type, &PhoneApp::Type);
  return app == apps.end() ? nullptr : &*app;
}

void PhoneApp::Open() const {
  if (Window) UINavigation::Push(*Window, {.HidesBefore = true});
  if (OnOpen) OnOpen();
}

void PhoneApp::OpenWithPhone(AppType type) {
  auto app = Find(type);
  if (!app) return;
  UINavigation::OpenPhone();
  app->Open();
}
