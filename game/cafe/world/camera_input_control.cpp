/*
 * Reads the touches of each frame, keeps those that began on the map and raises at most one event
 * per tick for the whole group. A finger enters the group only in its Began phase, so one that was
 * missed or came down on a window stays ignored until it is lifted and comes down again.
 */
#include "game/cafe/world/camera_input_control.h"

namespace {
constexpr size_t MostFingers = 2;

bool IsOver(const Touch& touch) { return touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Cancelled; }
}  // namespace

void CameraInputControl::Tick() {
  if (!_isDetectingInput) return;
  auto touches = Input::Touches();
  if (touches.empty() || touches.size() > MostFingers) {
    // A third finger ends the gesture without an event. The fingers that remain are not picked up
    // again, as their Began phase is over.
    ClearTouches();
    return;
  }
  // Drops fingers that were lifted unnoticed, for example during a glide.
  std::erase_if(_tracked, [&](auto& known) { return !std::ranges::count(touches, known.Finger, &Touch::Finger); });
  for (auto& touch : touches) Track(touch);
  if (_tracked.empty()) return;

  // Listeners get the copy, which still holds the lifted fingers. A list of one in OnEndTouch thus
  // means that the last finger has left.
  auto fingers = _tracked;
  bool hasEnded = std::erase_if(_tracked, IsOver) > 0;
  // New fingers are appended, so the last one tells whether any has just come down. A beginning
  // takes precedence over an end in the same frame.
  if (fingers.back().Phase == TouchPhase::Began)
    OnBeginTouch.Raise(fingers);
  else if (hasEnded)
    OnEndTouch.Raise(fingers);
  else
    OnTouch.Raise(fingers);
}

void CameraInputControl::Track(const Touch& touch) {
  auto known = std::ranges::find(_tracked, touch.Finger, &Touch::Finger);
  if (touch.Phase != TouchPhase::Began) {
    if (known != _tracked.end()) *known = touch;
    return;
  }
  // A finger number that begins again moves to the back, which keeps the order of arrival.
  if (known != _tracked.end()) _tracked.erase(known);
  if (!Canvas::At(touch.Position)) _tracked.push_back(touch);
}
