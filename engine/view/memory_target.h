#pragma once

#include "engine/view/paint_target.h"

namespace engine {

// Paints without a graphics card.
class MemoryTarget : public PaintTarget {
 public:
  void Begin(int width, int height, PaintColour ground = {0, 0, 0, 0});
  void Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) override;
  void Clip(const Rect& part) override;
  const Rect& Open() const { return _open; }  // the area open to painting, in whole pixels
  void Clear(PaintColour ground);             // clears the open area

  Picture Take(int fineness) const;  // each pixel of the result is made from this many pixels each way
  // Copies a part, in whole pixels, into the rows of a whole picture, from the top down. Each pixel is 0xRRGGBB.
  void CopyForScreen(const Rect& part, void* rows, int pitch) const;

 private:
  std::vector<uint32_t> _pixels;  // rows from the bottom up
  int _width = 0;
  Rect _open;
};

}  // namespace engine
