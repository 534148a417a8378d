#pragma once

#include "engine/view/paint_target.h"

namespace engine {

// Paints without a graphics card.
class MemoryTarget : public PaintTarget {
 public:
  void Begin(int width, int height, PaintColour ground = {0, 0, 0, 0});
  void Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) override;
  void Clip(const Rect& part) override;
  const Rect& Open() const { return _open; }  // to painting, in whole pixels
  void Clear(PaintColour ground);             // what is open

  Picture Take(int fineness) const;  // of so many pixels each way one is made
  // A part in whole pixels, into rows of the whole picture from the top down, each pixel as 0xRRGGBB.
  void CopyForScreen(const Rect& part, void* rows, int pitch) const;

 private:
  std::vector<uint32_t> _pixels;  // rows from the bottom up
  int _width = 0;
  Rect _open;
};

}  // namespace engine
