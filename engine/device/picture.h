#pragma once

namespace engine {

struct PictureData;

// A picture of pixels, or a sprite that is drawn in the size it needs. May be none.
struct Picture : AssetHandle<PictureData> {
  using AssetHandle::AssetHandle;
  Picture() = default;
  Picture(int width, int height, std::string rgba = "");  // rows from the bottom up; clear without pixels
  static Picture Decode(const std::string& file);         // the bytes of a PNG or JPEG; none if it is neither

  // For a sprite, these use a fixed size.
  std::string Png() const;
  std::string Pixels() const;
  int Width() const;
  int Height() const;
  Picture Cut(Rect part, int width, int height) const;  // a part of it, scaled
};

ENUM(SpriteShape, None, Box, Round, Circle, Spot)

// A <sprite> of content/sprites: a shape that fills its place, a glyph of the colour emoji font, or both.
struct SpriteData {
  SpriteShape Shape = SpriteShape::None;
  Rgba Color;
  std::string Glyph;
  float Radius = 32;
  std::optional<Rgba> Line;  // around it, as wide as Width
  float Width = 6, Lip = 0, Shadow = 0, Shine = 0;
  bool operator==(const SpriteData&) const = default;
};

struct PictureData : AssetData {
  static constexpr int SpriteSize = 128;  // used when the pixels of a sprite are read
  int Width = 0, Height = 0;
  std::string Pixels;  // red, green, blue, alpha; rows from the bottom up
  std::optional<SpriteData> Sprite;
};

}  // namespace engine
