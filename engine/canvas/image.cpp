/*
 * Paints a sprite, gradient or colour as one box, filled by Fill times a value no lower than zero.
 */
#include "engine/view/painter.h"

namespace engine {

FIELDS(Image, Sprite, Fill, GradientTo)

void Image::Paint(Painter& painter) {
  auto tint = Tint();
  if (!Sprite && !GradientTo && tint == Rgba()) return;
  float fill = Fill * std::max(0.f, Value("_Fillpercentage", 1));
  painter.Show(Sprite, painter.Area, {.Tint = tint, .Fill = fill, .GradientTo = GradientTo});
}

}  // namespace engine
