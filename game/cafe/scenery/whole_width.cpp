/*
 * Widens the camera's vertical view on tall screens, each time from the angle stored at creation,
 * so that the change does not add up.
 */
#include "game/cafe/scenery/whole_width.h"

FIELDS(WholeWidth)

float TallnessOfScreen() {
  constexpr float usual = 16.f / 9;
  return std::max(1.f, Screen::Size().y / Screen::Size().x / usual);
}

float FieldOfWholeWidth(float fieldOfView) {
  // The visible height grows with the tangent, not the angle: at a tallness of 1.25, 60 degrees
  // become about 71.6.
  return 2 * glm::degrees(std::atan(std::tan(glm::radians(fieldOfView / 2)) * TallnessOfScreen()));
}

void WholeWidth::Created() { _fieldOfView = Object().Get<Camera>()->FieldOfView; }
void WholeWidth::LateFrame() { Object().Get<Camera>()->FieldOfView = FieldOfWholeWidth(_fieldOfView); }
