#pragma once

namespace engine {

struct PictureData;

// A picture of pixels, or a shape or glyph of the look that is drawn in the size it needs. May be none.
struct Picture : AssetHandle<PictureData> {
  using AssetHandle::AssetHandle;
  Picture() = default;
  Picture(int width, int height, std::string rgba = "");  // rows from the bottom up; clear without pixels
  static Picture Decode(const std::string& file);         // PNG or JPEG; none if it is neither
  std::string Png() const, Pixels() const;
  int Width() const, Height() const;
  Picture Cut(Rect part, int width, int height) const;  // a part of it, scaled
};

}  // namespace engine
