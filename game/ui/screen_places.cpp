#include "game/ui/screen_places.h"

#include "game/cafe/camera_manager.h"
#include "game/ui/resource_item_type_cell_context.h"

FIELDS(FollowTarget, Pivot)
FIELDS(ScreenPlace, Position)
FIELDS(IconPlace, Icon)

void FollowTarget::LateFrame() {
  auto canvas = Object().GetAbove<Canvas>();
  auto holder = Object().GetAbove<ContextHolder>();
  auto context = holder ? std::dynamic_pointer_cast<FollowingContext>(holder->Get()) : nullptr;
  if (!context || !context->FollowTarget || !canvas) return;
  float pixelsPerUnit = Screen::Size().x / canvas->Extent().x;
  auto place = CameraManager::Instance()->ScreenPointOf(context->FollowTarget->Position()) +
               (context->Pivot + Pivot) * pixelsPerUnit;
  Object().SetPosition({place.x, place.y, 0});
}

void IconPlace::LateFrame() {
  auto holder = Object().GetAbove<ContextHolder>();
  auto counter = holder ? std::dynamic_pointer_cast<ResourceItemTypeCellContext>(holder->Get()) : nullptr;
  if (counter && Icon) counter->ImagePosition.Set(Icon->Position());
}
