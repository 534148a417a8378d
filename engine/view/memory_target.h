#pragma once

#include "engine/view/paint_target.h"

namespace engine {

// Paints without a graphics card.
class MemoryTarget : public PaintTarget {
 public:
  void Begin(int width, int height, PaintColour ground = {0, 0, 0, 0});
  void Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) override;
  void Clip(const Rect& part) override;

  Picture Take(int fineness) const;                 // of so many pixels each way one is made
  void CopyForScreen(void* rows, int pitch) const;  // from the top down, each pixel as 0xRRGGBB

 private:
  std::vector<uint32_t> _pixels;  // rows from the bottom up
  int _width = 0;
  Rect _open;  // to painting, in whole pixels
};

}  // namespace engine
