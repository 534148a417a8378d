#include "game/cafe/scenery/whole_width.h"

FIELDS(WholeWidth)

float TallnessOfScreen() {
  constexpr float usual = 16.f / 9;
  return std::max(1.f, Screen::Size().y / Screen::Size().x / usual);
}

void WholeWidth::Created() { _fieldOfView = Object().Get<Camera>()->FieldOfView; }
void WholeWidth::LateFrame() {
  float half = std::tan(glm::radians(_fieldOfView / 2)) * TallnessOfScreen();
  Object().Get<Camera>()->FieldOfView = 2 * glm::degrees(std::atan(half));
}
