/*
 * Brings its own cell to the top left of the nearest scroll view above it. MoveToCell only
 * schedules the work; Move measures and scrolls a frame later.
 */
#include "game/ui/components/scroll_to_cell.h"

FIELDS(ScrollToCell, TweenDuration, MoveToCell)

void ScrollToCell::MoveToCell(bool isWanted) {
  if (isWanted) After(NextFrame(), [this] { Move(); });  // when the whole list is laid out
}

void ScrollToCell::Move() {
  auto scroll = Object().GetAbove<Scroll>();
  auto cell = Object().Get<Panel>(), view = scroll ? scroll->Object().Get<Panel>() : nullptr;
  // A cell outside a scroll view is left alone.
  if (!cell || !view) return;
  auto range = scroll->Range(), position = scroll->Position.Get();
  auto area = cell->Area(), frame = view->Area();
  auto corner = scroll->Object().ToLocal(Object().ToWorld(vec3(area.X, area.Y + area.Height, 0)));
  vec2 beyond(corner.x - frame.X, frame.Y + frame.Height - corner.y);
  // ScrollTo gets a distance from the start, while Position.y falls from 1 to 0 on the way down,
  // hence 1 - y.
  scroll->ScrollTo(range * vec2(position.x, 1 - position.y) + beyond, TweenDuration);
}
