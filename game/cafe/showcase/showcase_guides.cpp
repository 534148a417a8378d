#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/showcase/showcase.h"
#include "game/progression/story/story_event.h"
#include "game/ui/ui_navigation.h"

// What stories do with the showcases.

namespace {

void Install() {
  CafeSceneManager::Instance()->ActiveObject(ContentType::Showcase);
  for (auto showcase : Scenes::FindAll<Showcase>()) showcase->OnBuild();
}

Task<> Present() {
  constexpr double unpacking = 2;
  co_await Seconds(unpacking);
  UINavigation::PopAll();
  UINavigation::OpenHome();
  UINavigation::Push(WindowName::Story);
  CameraManager::Instance()->Move(CameraAnchorType::Showcase, 1, {.EnablesPanZoomAfter = false});
}

void SellAtBar() {
  if (auto showcase = Showcase::GetHandDripShowcase()) showcase->SellMenu(Showcase::SellType::Click);
}

}  // namespace

ANNOUNCE(StoryEvent{"InstallShowcase", Install, Present});
ANNOUNCE(StoryEvent{"SellDripCoffee", SellAtBar});
