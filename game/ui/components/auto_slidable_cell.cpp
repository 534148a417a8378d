/*
 * Adds up a drag and, when the finger lifts, slides the cell aside or back if it went far enough.
 * Two tweens start together: one moves the cell, the other is a timer for the event.
 */
#include "game/ui/components/auto_slidable_cell.h"

FIELDS(AutoSlidableCell, IsSlidable, IsVertical, Threshold, SlideVector, SlideInDuration, SlideOutDuration,
       SlideInCallbackDelay, SlideOutCallbackDelay, OnSlideIn, OnSlideOut, SlideBack)

static const std::string CallbackId = "START_SLIDE_CALLBACK";

void AutoSlidableCell::Drag(const Pointer& pointer) {
  auto canvas = Object().GetAbove<Canvas>();
  // On a screen of 1080 pixels with a canvas 540 wide, a drag of 200 pixels counts as 100 units.
  float pixelsPerUnit = canvas ? Screen::Size().x / canvas->Extent().x : 1;
  _delta += (IsVertical ? pointer.Delta.y : pointer.Delta.x) / pixelsPerUnit;
}
void AutoSlidableCell::DragEnd(const Pointer&) {
  if (!_isSliding && (_isSlided ? _delta >= Threshold : _delta <= -Threshold)) Slide();
}

void AutoSlidableCell::SlideBack() {
  if (_isSlided && !_isSliding) Slide();
}

void AutoSlidableCell::Slide() {
  _isSliding = true;
  auto& place = Object().LocalPosition;
  if (!_isSlided) _originPosition = place;
  Animate(place, _isSlided ? _originPosition : place + SlideVector, _isSlided ? SlideOutDuration : SlideInDuration,
          [&place](vec3 now) { place = now; })
      .Curve(Ease::Linear)
      .OnEnd([this] {
        _isSliding = false;
        _isSlided = !_isSlided;
      });
  // The id is shared by all cells, so a new slide cancels the event still pending from another.
  Tween::StopAll(CallbackId);
  Animate(0, 1, _isSlided ? SlideOutCallbackDelay : SlideInCallbackDelay, [](int) {})
      .Id(CallbackId)
      .OnEnd([&told = _isSlided ? OnSlideOut : OnSlideIn] { told.Raise(); });
}

void AutoSlidableCell::Disabled() {
  StopTweens();
  // The origin is only valid once a slide has begun.
  if (_isSliding || _isSlided) Object().LocalPosition = _originPosition;
  _isSliding = _isSlided = false;
}
