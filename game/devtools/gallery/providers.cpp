/*
 * Copies facts about scene objects into properties that layouts can bind to. The pulling providers
 * share one path: Target is settled at creation or start, LateFrame hands it to Pull while it
 * exists, and Pull sets the properties. The click and texture providers update on a touch or a
 * change instead.
 */
#include "game/devtools/gallery/providers.h"

FIELDS(LatePullProvider, Target)
FIELDS(WorldToScreenTransformPositionProvider, Value)
FIELDS(WorldToLocalPositionProvider, Value)
FIELDS(RectTransformProvider, Padding, Position, Size, Height)
FIELDS(SiblingIndexProvider, Value)
FIELDS(IsTransformActiveCheck, Value)
FIELDS(CameraTransformProvider, CamType, Position, Rotation)
FIELDS(LastClickPositionProvider, Value)
FIELDS(TextureSizeProvider, Texture, Width, Height)
FIELDS(DynamicVector2Object, Value, SetDynamicValue)
FIELDS(SceneObjectActiveChangeListener, ActiveStatusChanged)

void LatePullProvider::Created() {
  if (!Target) Target = Object();
}

void LatePullProvider::LateFrame() {
  if (Target) Pull(*Target);
}

void WorldToScreenTransformPositionProvider::Pull(SceneObject& target) {
  if (auto camera = Camera::Main()) Value.Set(camera->WorldToScreen(target.Position()));
}

void WorldToLocalPositionProvider::Pull(SceneObject& target) {
  auto camera = Camera::Main();
  auto canvas = Object().GetAbove<Canvas>();
  if (!camera || !canvas) return;
  vec2 onScreen = camera->WorldToScreen(target.Position());
  // Screen pixels are turned into the canvas's own space; the vec2 drops the depth of the result,
  // so z is 0.
  Value.Set({vec2(canvas->Object().ToLocal({onScreen, 0})), 0});
}

void RectTransformProvider::Pull(SceneObject& target) {
  auto panel = target.Get<Panel>();
  if (!panel) return;
  Position.Set(target.Position());
  Size.Set(panel->Extent());
  // Only Height includes Padding: an extent of 80 with a Padding of 10 gives 90 here and 80 in
  // Size.
  Height.Set(panel->Extent().y + Padding);
}

// Looks the camera up once. Created is empty in this class, so that a missing camera does not
// leave the provider reading its own object.
void CameraTransformProvider::Started() {
  if (!CameraManager::HasInstance()) {
    Log::Error("CameraManager is not initialized.");
    return;
  }
  if (auto camera = CameraManager::Instance()->GetCamera(CamType)) Target = camera->Object();
}

void CameraTransformProvider::Pull(SceneObject& target) {
  Position.Set(target.Position());
  Rotation.Set(target.Rotation());
}

void LastClickPositionProvider::Created() {
  if (auto element = Object().Get<Touchable>())
    Listen(element->OnDown, [this](const Pointer& pointer) { Value.Set({pointer.Position, 0}); });
}

void TextureSizeProvider::Changed() {
  Width.Set(Texture ? Texture.Width() : 0);
  Height.Set(Texture ? Texture.Height() : 0);
}
