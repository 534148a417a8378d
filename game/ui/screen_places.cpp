/*
 * Passes positions between the scene and the view-models. In LateFrame, components either move
 * their own element or write a position for others to read. CollectEffectDefaultDestinationSetter
 * instead acts once after its delay, each time it is enabled.
 */
#include "game/ui/screen_places.h"

#include "game/cafe/camera_manager.h"
#include "game/ui/collect_effect.h"
#include "game/ui/context_around.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/resource_item_type_cell_context.h"

FIELDS(FollowTarget, Pivot, PivotScale, Height, IsKeptBelowTop)
FIELDS(ScreenPlace, Position)
FIELDS(WorldToScreenPointConverter, Position, Value)
FIELDS(IconPlace, Icon)
FIELDS(CollectEffectDefaultDestinationSetter, ItemTypes, Delay)
FIELDS(ItemCell)

void FollowTarget::LateFrame() {
  auto canvas = Object().GetAbove<Canvas>();
  auto context = ContextAround<FollowingContext>(Object());
  if (!context || !context->FollowTarget || !canvas) return;
  constexpr float wholeView = 75;  // metres from top to bottom where the camera shows all of the cafe
  float pixelsPerUnit = Screen::Size().x / canvas->Extent().x;
  auto foot = context->FollowTarget->Position();
  // One unit up in the target's own space, measured in the world, is its scale: 0.5 for a target
  // at half size.
  float scale = glm::distance(foot, context->FollowTarget->ToWorld({0, 1, 0}));  // over a small mouse it hangs lower
  auto place = CameraManager::Instance()->ScreenPointOf(foot);
  bool isBareAnchor = context->FollowTarget->ChildCount() == 0 && foot.y > Height / 2;  // it marks the top itself
  float metres = isBareAnchor ? 0 : Height * scale;
  float height = CameraManager::Instance()->ScreenPointOf(foot + vec3(0, metres, 0)).y - place.y;
  constexpr float usualHeight = 1920;  // of the canvas; a taller screen shows the same part of the cafe, larger
  // Only the height beyond that of the whole view lifts the element. With 7 metres and 1 pixel per
  // unit that is 7 * 1920 / 75 = 179.2 pixels, so a target 300 pixels high lifts it by 120.8, and
  // one of 150 by nothing.
  float grown = std::max(0.f, height - metres * usualHeight * pixelsPerUnit / wholeView);
  // Taken from the foot before the offsets are added, so an element leaves with a target that has
  // passed the top edge.
  bool isInSight = place.y < Screen::Size().y;
  place += (context->Pivot + Pivot) * PivotScale * scale * pixelsPerUnit;
  place.y += grown;
  if (IsKeptBelowTop && isInSight) {
    constexpr float margin = 16;
    auto area = Object().Get<Panel>()->Area();
    place.y = std::min(place.y, Screen::Size().y - (area.Y + area.Height + margin) * pixelsPerUnit);
  }
  Object().SetPosition({place.x, place.y, 0});
}

void WorldToScreenPointConverter::LateFrame() {
  if (auto camera = Camera::Main()) Value.Set(camera->WorldToScreen(Position));
}

void ElementPointer::LateFrame() {
  constexpr float fromRight = 90;  // on the canvas
  if (!Element) {
    Object().Destroy();
    return;
  }
  auto area = Element->Get<Panel>()->Area();
  // A width of 400 gives 310; a width of 100 gives 50, the middle, as 10 would be too far left.
  float x = std::max(area.Width / 2, area.Width - fromRight);
  Object().SetPosition(Element->ToWorld({area.X + x, area.Y + area.Height / 2, 0}));
  // Switches the parts, not the pointer itself, which has to notice when the element becomes
  // active again.
  for (auto& part : Object().Children()) part->SetActive(Element->IsActive());
}

void IconPlace::LateFrame() {
  auto counter = ContextAround<ResourceItemTypeCellContext>(Object());
  if (counter && Icon) counter->ImagePosition.Set(Icon->Position());
}

void CollectEffectDefaultDestinationSetter::Enabled() {
  After(Seconds(Delay), [this] {
    for (auto type : ItemTypes) CollectEffect::UpdateCollectEffectDestination(type, Object().Position());
  });
}

void ItemCell::LateFrame() {
  if (auto cell = ContextAround<ItemCellContext>(Object())) cell->Position.Set(Object().Position());
}
