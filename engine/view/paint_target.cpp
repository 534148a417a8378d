/*
 * Supplies the colour and area arithmetic that painting shares. Tints are multiplied as floats and
 * only then become bytes, while whole pictures are greyed pixel by pixel and remembered by source
 * and strength. Both kinds of greying use the same mix, so tint and picture fade alike.
 */
#include "engine/view/paint_target.h"

#include "engine/view/recent.h"

namespace engine {
namespace {

vec3 Greyer(vec3 colour, float grey) {
  return glm::mix(colour, vec3(glm::dot(colour, Brightness)), std::clamp(grey, 0.f, 1.f));
}

struct GreyKey {
  // Holding the data keeps it alive as long as the key, so another picture cannot get the same
  // address and match by mistake.
  std::shared_ptr<PictureData> Pixels;
  int Step;
  bool operator==(const GreyKey&) const = default;
};
struct GreyHash {
  size_t operator()(const GreyKey& key) const { return std::hash<void*>()(key.Pixels.get()) + key.Step; }
};

}  // namespace

Rgba operator*(const Rgba& one, const Rgba& other) {
  return {one.R * other.R, one.G * other.G, one.B * other.B, one.A * other.A};
}

PaintColour PaintColour::Of(const Rgba& colour, float grey) {
  vec3 parts(colour.R, colour.G, colour.B);
  if (grey > 0) parts = Greyer(parts, grey);
  // Adding a half makes the casts round: 0.5 becomes 128, and 1 becomes 255.5, which is cut to
  // 255.
  auto bytes = glm::clamp(vec4(parts, colour.A), 0.f, 1.f) * 255.f + 0.5f;
  return {static_cast<uint8_t>(bytes.r), static_cast<uint8_t>(bytes.g), static_cast<uint8_t>(bytes.b),
          static_cast<uint8_t>(bytes.a)};
}

Picture Greyed(const Picture& pixels, float grey) {
  constexpr float steps = 16;
  static Static<Remembered<128, GreyKey, Picture, GreyHash>> pictures;
  // Only 17 strengths exist, so a slow fade reuses pictures: 0.5 and 0.52 both give step 8.
  int step = static_cast<int>(std::lround(std::clamp(grey, 0.f, 1.f) * steps));
  return pictures->Get({pixels.Data(), step}, [&] {
    auto greyed = pixels.Data()->Pixels;
    for (size_t i = 0; i < greyed.size(); i += 4) {
      auto parts = reinterpret_cast<uint8_t*>(&greyed[i]);
      auto colour = Greyer(vec3(parts[0], parts[1], parts[2]), static_cast<float>(step) / steps);
      for (int part = 0; part < 3; part++) parts[part] = static_cast<uint8_t>(colour[part]);
    }
    return Picture(pixels.Width(), pixels.Height(), std::move(greyed));
  });
}

Rect Overlap(const Rect& one, const Rect& other) {
  float left = std::max(one.X, other.X), bottom = std::max(one.Y, other.Y);
  return {left, bottom, std::max(0.f, std::min(one.X + one.Width, other.X + other.Width) - left),
          std::max(0.f, std::min(one.Y + one.Height, other.Y + other.Height) - bottom)};
}

}  // namespace engine
