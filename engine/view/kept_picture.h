#pragma once

#include "engine/view/memory_target.h"

namespace engine {

// Paints without a graphics card, and only where something has changed since the last frame. Everything to be painted
// is recorded first, so each tile of the picture has a hash of all that is on it.
class KeptPicture : public PaintTarget {
 public:
  explicit KeptPicture(PaintColour ground) : _ground(ground) {}
  void Begin(ivec2 size);
  void Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) override;
  void FillLasting(const LastingShape& shape) override;
  void Clip(const Rect& part) override;
  std::vector<Rect> End();  // paints, and returns the areas that it has painted, in whole pixels

  const MemoryTarget& Pixels() const { return _pixels; }

 private:
  struct Stroke {
    LastingShape Lasting;  // without its triangles, which are in the notes from here on
    size_t FirstCorner = 0, Corners = 0, FirstTriangle = 0, Triangles = 0;
    Picture Source;
    Rect Open;  // the area open to painting
  };
  struct Notes {
    std::vector<Stroke> Strokes;
    std::vector<Rect> Places;  // the areas of the strokes; only these are searched for each part that is painted
    std::vector<PaintCorner> Corners;
    std::vector<int> Triangles;
    std::vector<size_t> Tiles;
  };
  void Add(Stroke stroke, const Rect& place, size_t number);
  std::vector<Rect> Changes() const;
  void Paint(const Rect& part);

  PaintColour _ground;
  MemoryTarget _pixels;
  ivec2 _tiles{0};  // tiles per row, and rows
  Notes _notes;
  Notes _before;  // of the last frame; keeps old sources alive, so that no new one gets the same address
};

}  // namespace engine
