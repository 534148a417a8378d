#pragma once

#include "engine/view/paint_target.h"

namespace engine {

// Paints without a graphics card.
class MemoryTarget : public PaintTarget {
 public:
  void Begin(int width, int height, PaintColour ground = {0, 0, 0, 0});
  void Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) override;
  void Clip(const Rect& part) override;
  Picture Take(int fineness) const;                                // of so many pixels each way one is made
  const std::vector<uint32_t>& Pixels() const { return _pixels; }  // rows from the bottom up

 private:
  struct Span;
  template <class Paint>
  void ForEachSpan(const PaintCorner& a, const PaintCorner& b, const PaintCorner& c, Paint paint);
  void FillTriangle(const PaintCorner& a, const PaintCorner& b, const PaintCorner& c);
  void FillTriangle(const PaintCorner& a, const PaintCorner& b, const PaintCorner& c, const PictureData& picture);

  int _width = 0, _left = 0, _right = 0, _bottom = 0, _top = 0;  // what is open to painting
  std::vector<uint32_t> _pixels;
};

}  // namespace engine
