/*
 * Spawns the scene of a product and keeps it on the element "Stage" of a window, seen by a camera
 * of its own. The factory function clears the previous scene, spawns the new one, places the
 * camera and then calls ShowIn, which stores what LateFrame needs to follow the window. The
 * barista's scene also switches between two timelines.
 */
#include "game/cafe/shop/shop_package_timeline.h"

#include "game/app/assets/reference_containers.h"
#include "game/cafe/scenery/whole_width.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/windows/shop/barista_promotion_window_context.h"

FIELDS(ShopPackageTimeline, CameraPosition, CameraRotation, CameraFieldOfView)
FIELDS(BaristaPromotionPackageTimeline, BreakTimeline, WorkTimeline)

void ShopPackageTimeline::ShowIn(UIWindow& window, Camera& camera) {
  _window = &window;
  _camera = &camera;
  // If several panels have this name, the last one counts. If none has it, LateFrame does nothing.
  for (auto element : window.Object().GetAll<Panel>(true))
    if (element->Object().Name == "Stage") _stage = &element->Object();
  Assets::Get<Template>("daylight").Spawn(&Object());
  // The camera renders this layer, so the scene must be on it to be seen.
  Object().Layer = camera.Sees;
  camera.Object().LocalRotation = FromDegrees(CameraRotation);
  camera.FieldOfView = CameraFieldOfView;
}

// It is painted over its window and under the next one.
void ShopPackageTimeline::LateFrame() {
  if (!_stage || !_camera) return;
  _camera->SetEnabled(_stage->IsActive());
  _camera->Order = _window->SortingOrder() + 1;
  // The default camera position {0, 16, -90} has a length of about 91.4, which is then scaled by
  // the screen's shape.
  float distance = glm::length(CameraPosition) * TallnessOfScreen();  // as large as the window around it
  Object().SetPosition(_camera->ScreenToWorld({vec2(_stage->Position()), distance}));
  Object().SetRotation(FromDegrees({0, 0, 0}));
}

void BaristaPromotionPackageTimeline::Enabled() {
  // Empty equals neither true nor false, so the first Play starts a timeline in either case.
  _isInBreak = {};
  EverySecond([this] { Play(); });
}

void BaristaPromotionPackageTimeline::Play() {
  bool isInBreak = !GameLogic::Shop().HasBarista() && BaristaPromotionWindowContext::SecondsOfBreakLeft() > 0;
  // Without this, the timeline would start over every second.
  if (std::exchange(_isInBreak, isInBreak) == isInBreak) return;
  Object().Get<TimelinePlayer>()->Play(isInBreak ? BreakTimeline : WorkTimeline, TimelineEnd::Loop);
}

bool ObjectFactory::CreateShopPackageTimelinePrefab(int packageIndex, WindowName windowName) {
  auto stage = Scenes::FindObject("PackageRendering");
  auto camera = stage ? stage->GetBelow<Camera>(true) : nullptr;
  auto window = UIWindow::Get(windowName);
  if (!camera || !window) return false;
  auto clear = [stage = Ref(stage), camera = Ref(camera)] {
    for (auto scene : stage->GetAll<ShopPackageTimeline>(true)) scene->Object().Destroy();
    camera->Object().SetActive(false);
  };
  // Runs before the lookup, so a product without a scene leaves the stage empty and the camera
  // off.
  clear();

  auto& model = GameReferenceContainer::Instance().PrefabShopPackageTimelineDict.Get(packageIndex);
  if (!model) return false;
  camera->Object().SetActive(true);
  auto scene = model.Spawn(stage).Get<ShopPackageTimeline>();
  camera->Object().LocalPosition = scene->CameraPosition;
  scene->ShowIn(*window, *camera);
  scene->Listen(window->OnDequeueing, clear);
  return true;
}
