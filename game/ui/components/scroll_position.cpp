/*
 * Scrolls a view until a cell's top left corner meets the view's. Both components wait for the
 * next frame and then call BringToStart, one with a cell found by its index in the list, the other
 * with its own object.
 */
#include "game/ui/components/scroll_position.h"

FIELDS(ScrollRectPositionSetter, TweenDuration, ResetPosition, MoveToCell)
FIELDS(ScrollToCell, TweenDuration, MoveToCell)

namespace {

// As near to the start as the list allows.
void BringToStart(const SceneObject& object, double seconds) {
  auto scroll = object.GetAbove<Scroll>();
  auto cell = object.Get<Panel>(), view = scroll ? scroll->Object().Get<Panel>() : nullptr;
  if (!cell || !view) return;
  auto range = scroll->Range(), position = scroll->Position.Get();
  auto area = cell->Area(), frame = view->Area();
  // The y axis points up, so Y + Height is the top edge. The corner goes through world space
  // because cell and view measure in different local spaces.
  auto corner = scroll->Object().ToLocal(object.ToWorld(vec3(area.X, area.Y + area.Height, 0)));
  // How far the cell lies to the right of and below the view's corner: a view top at 300 and a
  // cell top at 180 give 120 downwards.
  vec2 beyond(corner.x - frame.X, frame.Y + frame.Height - corner.y);
  // Position.y is 1 at the top, so 1 - y turns it into a distance from there: a range of 1000 and
  // y 0.75 give 250, and 120 more make the target 370.
  scroll->ScrollTo(range * vec2(position.x, 1 - position.y) + beyond, seconds);
}

}  // namespace

void ScrollRectPositionSetter::ResetPosition() {
  auto scroll = Object().Get<Scroll>();
  if (!scroll) return;
  scroll->Halt();
  // The start is x 0 and y 1, as y counts from the bottom.
  scroll->Position.Set({0, 1});
}

void ScrollRectPositionSetter::MoveToCell(int cellIndex) {
  After(NextFrame(), [=, this] {  // when the whole list is laid out
    auto list = Object().GetBelow<ItemList>();
    auto cell = list ? list->Object().Child(cellIndex) : nullptr;
    if (cell) BringToStart(*cell, TweenDuration);
  });
}

void ScrollToCell::MoveToCell(bool isWanted) {
  if (isWanted) After(NextFrame(), [this] { BringToStart(Object(), TweenDuration); });
}
