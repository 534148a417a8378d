/*
 * Sets an object's scale late in each frame, from its height or from a camera's view.
 */
#include "game/devtools/gallery/scalers.h"

#include "engine/view/painter.h"

FIELDS(ScaleByYPosition, MinYPosition, MaxYPosition, MinSize, MaxSize)
FIELDS(SpriteScaler, TargetCamera)

void ScaleByYPosition::LateFrame() {
  float span = MaxYPosition - MinYPosition;
  // Heights outside the range keep the end sizes. With the defaults, a y of 5 gives 0.5 and a
  // scale of 1.5. An empty range gives MinSize instead of a division by zero.
  float share = span == 0 ? 0 : std::clamp((Object().LocalPosition.y - MinYPosition) / span, 0.f, 1.f);
  Object().LocalScale = glm::mix(MinSize, MaxSize, share);
}

void SpriteScaler::Started() {
  if (!TargetCamera) Log::Error("Target Camera not assigned!");
  if (!Object().Get<Image>()) Log::Error("[SpriteScaler] {} has no sprite", Object().Name);
}

void SpriteScaler::LateFrame() {
  constexpr float spare = 1.1f;
  auto image = Object().Get<Image>();
  if (!TargetCamera || !image) return;
  auto picture = image->Bounds();
  if (picture.Width <= 0 || picture.Height <= 0) return;
  float height = 2 * TargetCamera->Size * spare * Painter::UnitsPerMetre;
  float width = height * Screen::Size().x / Screen::Size().y;
  // The larger ratio covers both sides; the smaller one would leave a gap along one of them.
  float scale = std::max(width / picture.Width, height / picture.Height);
  Object().LocalScale = {scale, scale, 1};
}
