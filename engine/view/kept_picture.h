#pragma once

#include "engine/view/memory_target.h"

namespace engine {

// Paints without a graphics card, and only where something has changed since the last picture. What is painted is noted
// first: so each tile of the picture knows, as one number, all that lies on it.
class KeptPicture : public PaintTarget {
 public:
  explicit KeptPicture(PaintColour ground) : _ground(ground) {}
  void Begin(ivec2 size);
  void Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) override;
  void FillLasting(const LastingShape& shape) override;
  void Clip(const Rect& part) override;
  std::vector<Rect> End();  // paints, and answers where, in whole pixels

  const MemoryTarget& Pixels() const { return _pixels; }

 private:
  struct Stroke {
    LastingShape Lasting;  // without triangles: the notes hold them, from here on
    size_t FirstCorner = 0, Corners = 0, FirstTriangle = 0, Triangles = 0;
    Picture Source;
    Rect Open;  // to painting
  };
  struct Notes {
    std::vector<Stroke> Strokes;
    std::vector<Rect> Places;  // of the strokes. These alone are looked through for each part that is painted
    std::vector<PaintCorner> Corners;
    std::vector<int> Triangles;
    std::vector<size_t> Tiles;
  };
  void Add(Stroke stroke, const Rect& place, size_t number);
  std::vector<Rect> Changes() const;
  void Paint(const Rect& part);

  PaintColour _ground;
  MemoryTarget _pixels;
  ivec2 _tiles{0};  // in a row, and rows
  Notes _notes;
  Notes _before;  // of the last picture; so long no new source gets the address of an old one
};

}  // namespace engine
