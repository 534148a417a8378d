/*
 * Scrolls every list around an element whose view does not contain the element's middle, and tells
 * whether anything moved.
 */
#include "game/ui/scroll_into_sight.h"

#include "engine/canvas/fingers.h"
#include "engine/scene/object_tree.h"

namespace {
bool ScrollTo(SceneObject& element, Scroll& scroll) {
  auto middle = Fingers::MiddleOf(element);
  if (!middle || !element.IsActive()) return false;
  auto view = scroll.Object().Get<Panel>();
  auto place = view->PointAt(*middle);
  auto area = view->Area();
  if (!place || area.Contains(*place)) return false;
  auto position = scroll.Position.Get();
  // Position.y counts from the bottom, while the offset grows downwards, hence the flip.
  auto offset = scroll.Range() * vec2(position.x, 1 - position.y);
  // Brings the middle of the element to the middle of the view: in a view from 0 to 400, a place
  // at 500 adds 300 to the horizontal offset.
  scroll.ScrollTo(offset + vec2(place->x - area.X - area.Width / 2, area.Y + area.Height / 2 - place->y), 0);
  return true;
}
}  // namespace

bool ScrollIntoSight(SceneObject& element) {
  bool hasScrolled = false;
  for (auto around = &element; around; around = around->Parent())  // a strip may be inside a list
    if (auto scroll = around->Get<Scroll>(); scroll && ScrollTo(element, *scroll)) hasScrolled = true;
  return hasScrolled;
}

bool ScrollRowIntoSight(const SceneObject& window, const std::string& list, int row) {
  auto rows = ObjectFiles::FindBelow(window.Children(), list);
  return rows && row < rows->ChildCount() && ScrollIntoSight(*rows->Child(row));
}
