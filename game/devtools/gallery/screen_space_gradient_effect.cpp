/*
 * Samples one gradient at the screen positions of two opposite edges of an image, and tints the
 * image with the results.
 */
#include "game/devtools/gallery/screen_space_gradient_effect.h"

#include "engine/view/paint_target.h"

#include "game/foundation/color_mix.h"

FIELDS(ScreenSpaceGradientEffect, Gradient, IsVertical)

void ScreenSpaceGradientEffect::Created() {
  // Kept apart because LateFrame overwrites the image's colour; multiplying that one again would
  // compound the tint each frame.
  if (auto image = Object().Get<Image>()) _ownColor = image->Color;
}

void ScreenSpaceGradientEffect::LateFrame() {
  auto image = Object().Get<Image>();
  if (!image || Gradient.empty()) return;
  auto area = image->Bounds();
  float middle = area.X + area.Width / 2;
  image->Color = ColorAt({middle, area.Y + area.Height});
  image->GradientTo = ColorAt({middle, area.Y});
}

Rgba ScreenSpaceGradientEffect::ColorAt(vec2 place) const {
  auto onScreen = vec2(Object().ToWorld(vec3(place, 0))) / Screen::Size();
  auto last = Gradient.size() - 1;
  // With three colours, a share of 0.75 gives 1.5: key 1 mixed halfway with key 2. At a share of 1
  // the key is the last one, and the min below stays within the list.
  float along = std::clamp(IsVertical ? onScreen.y : onScreen.x, 0.f, 1.f) * static_cast<float>(last);
  auto key = static_cast<size_t>(along);
  return _ownColor * MixColors(Gradient[key], Gradient[std::min(key + 1, last)], along - static_cast<float>(key));
}
