/*
 * Finds, opens and installs the apps that features announce. Opening pushes the app's window, if
 * it has one, and then runs its action; OpenWithPhone brings up the phone first, so that the
 * window lands on top of it.
 */
#include "game/ui/windows/home/phone_app.h"

#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/main_window_context.h"
#include "game/ui/windows/story/story_window_context.h"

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

Task<> PhoneApp::InstallInStory(ContentType content) {
  for (auto& app : Announced<PhoneApp>()) {
    if (!app.IsInstalledInStory || app.Content != content) continue;
    ContextOf<StoryWindowContext>()->SetInvisible();
    auto cell = ContextOf<MainWindowContext>()->GetAppCellContext(app.Type);
    // InstallApp waits until the first screen is shown. If that window isn't open, the story would
    // hang here, so the animation is left out.
    if (cell && UINavigation::ContainsWindow(WindowName::Main)) co_await cell->InstallApp();
  }
}
