/*
 * Checks that windows and view-models go when their scene goes, and that none of them survives a
 * soft restart. The first test builds a small world of two scenes and two windows without booting
 * the game; the second boots all of it and returns to the splash scene. Weak pointers show whether
 * a view-model is gone without keeping it alive themselves.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/ui_pool.h"
#include "game/ui/ui_tags.h"
#include "game/ui/window_context_container.h"
#include "tests/engine/scene/own_content.h"
#include "tests/test_game.h"

namespace {

struct ProbeContext : Context {
  static inline int s_disposed = 0;
  void Dispose() override {
    s_disposed++;
    Context::Dispose();
  }
};
FIELDS(ProbeContext)

TEST(WindowRegistryTest, WindowsAndTheirViewModelsAreDestroyedWithTheirScene) {
  AddUITags();
  // World names its scenes and is expected to open in Kitchen2, so the number at the end does not
  // count. Home names none and stays in all of them.
  OwnContent content(
      {{"scenes/Kitchen2.xml", "<scene number='5'/>"},
       {"scenes/Garden.xml", "<scene number='6'/>"},
       {"windows/home.xml", "<window name='Home' context='ProbeContext'/>"},
       {"windows/world/map.xml", "<window name='World' scenes='Cellar Kitchen' context='ProbeContext'/>"}});
  auto registry = WindowContextContainer::Instance();
  registry->Initialize();
  SceneObject::Create("UI").Add<UIPool>().Object().Keep();
  Program::Step(0.1);
  auto load = [](const char* scene) {
    Scenes::Load(scene);
    Program::Step(0.1);
    Program::Step(0.1);
  };
  load("Kitchen2");
  auto home = registry->Get(WindowName::Home);
  ASSERT_TRUE(UINavigation::Push(WindowName::Home) && UINavigation::Push(WindowName::World));

  // Forgets earlier disposals, so that the count of 1 below can only come from leaving the
  // kitchen.
  ProbeContext::s_disposed = 0;
  std::weak_ptr<Context> world = registry->Get(WindowName::World);
  load("Garden");
  EXPECT_EQ(ProbeContext::s_disposed, 1);
  EXPECT_TRUE(world.expired());
  EXPECT_FALSE(UIWindow::Get(WindowName::World));
  EXPECT_EQ(registry->Get(WindowName::Home), home) << "it belongs to every scene";
  ASSERT_EQ(UINavigation::Current(), UIWindow::Get(WindowName::Home));
  EXPECT_TRUE(UINavigation::Current()->Object().Get<Group>()->IsInteractable);

  load("Kitchen2");
  EXPECT_TRUE(registry->Get(WindowName::World) && UIWindow::Get(WindowName::World));
}

TEST(WindowRegistryTest, NothingOutlivesASoftRestart) {
  TestGame game;
  game.Boot();
  game.RunSeconds(20);
  std::map<std::string, std::weak_ptr<Context>> old{{"Badges", NotificationContainerContext::Shared()},
                                                    {"PhoneToasts", PhoneToastContext::Shared()}};
  // The strong pointer lasts for one round of the loop only; kept any longer, it would itself hold
  // the view-model beyond the restart.
  for (auto name : WindowContextContainer::Instance()->ValidWindows())
    if (auto context = WindowContextContainer::Instance()->Get(name)) old[EnumName(name)] = context;
  SceneControl::GoToSplash();
  game.RunSeconds(1);
  for (auto& [name, context] : old) EXPECT_TRUE(context.expired()) << name;
}

}  // namespace
