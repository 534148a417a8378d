/*
 * Puts a scroll view back to its start whenever it is enabled, and scrolls to a cell by its index.
 * MoveToCell waits a frame, finds the cell in the first Stack below and leaves the geometry to
 * BringToTop.
 */
#include "game/ui/components/scroll_rect_position_setter.h"

FIELDS(ScrollRectPositionSetter, TweenDuration, ResetPosition, MoveToCell)

void ScrollRectPositionSetter::ResetPosition() {
  auto scroll = Object().Get<Scroll>();
  if (!scroll) return;
  scroll->Halt();
  scroll->Position.Set({0, 1});
}

void ScrollRectPositionSetter::MoveToCell(int cellIndex) {
  After(NextFrame(), [=, this] {  // when the whole list is laid out
    auto list = Object().GetBelow<Stack>();
    // Without a stack or a cell the request ends quietly.
    if (auto cell = list ? list->Object().Child(cellIndex) : nullptr) BringToTop(*cell);
  });
}

void ScrollRectPositionSetter::BringToTop(const SceneObject& object) {
  auto scroll = Object().Get<Scroll>();
  auto cell = object.Get<Panel>(), view = Object().Get<Panel>();
  if (!scroll || !cell || !view) return;
  auto range = scroll->Range(), position = scroll->Position.Get();
  auto area = cell->Area(), frame = view->Area();
  auto corner = Object().ToLocal(object.ToWorld(vec3(area.X, area.Y + area.Height, 0)));
  // The offset of the cell's corner from the view's, with y turned to count downwards: tops at 300
  // and 180 give 120.
  vec2 beyond(corner.x - frame.X, frame.Y + frame.Height - corner.y);
  // The present distance from the start plus that offset: range 1000 at y 0.75 is 250, so the
  // target is 370.
  scroll->ScrollTo(range * vec2(position.x, 1 - position.y) + beyond, TweenDuration);
}
