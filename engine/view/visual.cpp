/*
 * Works out colour, effect values and area of a visual from its materials and panel.
 */
#include "engine/view/paint_target.h"

namespace engine {

FIELDS(Visual, Color, Order, Materials)

Rgba Visual::Tint() const {
  auto tint = Color;
  for (auto& material : Materials) tint = tint * material.Color;
  return tint;
}

float Visual::Value(const std::string& name, float missing) const {
  for (auto& material : Materials)
    if (auto value = material.Values.Find(name)) return value->x;
  return missing;
}

Rect Visual::Bounds() const {
  auto panel = Object().Get<Panel>();
  if (!panel) return {-50, -50, 100, 100};
  auto extent = panel->Extent();
  if (extent == vec2(0)) extent = panel->Size;  // no canvas has laid it out
  // The object sits at the pivot: a pivot of 0.5, 0.5 in 200 by 100 units gives -100, -50, 200,
  // 100.
  return {-panel->Pivot.x * extent.x, -panel->Pivot.y * extent.y, extent.x, extent.y};
}

}  // namespace engine
