/*
 * Keeps a queue of places in the world, oldest first, drops those whose time is over, and paints
 * the rest smaller as they age. The manager compares positions between frames and empties the
 * queue after a jump.
 */
#include "game/cafe/scenery/trail.h"

#include "engine/view/painter.h"

FIELDS(Trail, Sprite, Seconds, Width)
FIELDS(TrailManager, TrailRenderer, MaxDistance)

void Trail::LateFrame() {
  while (!_marks.empty() && Clock::Time() - _marks.front().Time > Seconds) _marks.pop_front();
  auto place = Object().Position();
  // With a width of 1, a new mark follows every half metre at the closest, so neighbours can
  // overlap.
  if (_marks.empty() || glm::distance(_marks.back().Place, place) >= Width / 2)
    _marks.push_back({place, Clock::Time()});
}

void Trail::Paint(Painter& painter) {
  for (auto& mark : _marks) {
    // With 0.5 seconds to live, a mark aged 0.125 is painted at 0.75 of the width.
    float left = std::max(0.f, 1 - static_cast<float>(Clock::Time() - mark.Time) / Seconds);
    painter.ShowPiece(Sprite, Object().ToLocal(mark.Place) * Painter::UnitsPerMetre,
                      Width * left * Painter::UnitsPerMetre, Tint());
  }
}

void TrailManager::Started() {
  if (!TrailRenderer) TrailRenderer = Object().Get<Trail>();
  _lastPosition = Object().Position();
}

void TrailManager::Frame() {
  auto position = Object().Position();
  // The exchange stands first so that the position is renewed even without a trail.
  if (glm::distance(std::exchange(_lastPosition, position), position) > MaxDistance && TrailRenderer)
    TrailRenderer->Clear();
}
