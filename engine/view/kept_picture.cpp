/*
 * Records the strokes of a frame first, then repaints just the tiles whose hash differs from the
 * last frame's. Begin turns the last notes into the ones to compare with. Fill and FillLasting
 * pass strokes to Add, which mixes a number for each into the tiles it may touch. End lets Changes
 * find the differing tiles and Paint redo those areas. The open area is held by the memory target
 * both while recording and while painting, so a frame runs from Begin through its strokes to End.
 */
#include "engine/view/kept_picture.h"

namespace engine {
namespace {

constexpr int TileSize = 32;  // pixels

size_t Joined(size_t one, size_t other) { return (std::rotl(one, 5) ^ other) * 0x9E3779B97F4A7C15; }

// Half a megabyte is hashed for each frame, so four hashes are computed side by side.
template <class T>
size_t NumberOf(std::span<const T> values) {
  // The count goes in because the last block is padded with zeros: the numbers 1, 2, 3 and 1, 2,
  // 3, 0 fill the same 32 bytes.
  std::array<size_t, 4> numbers{values.size()};
  auto bytes = reinterpret_cast<const char*>(values.data());
  size_t left = values.size_bytes();
  for (std::array<size_t, 4> next{}; left > 0; bytes += sizeof next) {
    size_t taken = std::min(left, sizeof next);
    if (taken < sizeof next) next = {};
    std::memcpy(next.data(), bytes, taken);
    for (size_t i = 0; i < next.size(); i++) numbers[i] = Joined(numbers[i], next[i]);
    left -= taken;
  }
  return Joined(Joined(numbers[0], numbers[1]), Joined(numbers[2], numbers[3]));
}

bool IsEmpty(const Rect& place) { return place.Width <= 0 || place.Height <= 0; }
bool Overlaps(const Rect& one, const Rect& other) {
  return one.X < other.X + other.Width && other.X < one.X + one.Width && one.Y < other.Y + other.Height &&
         other.Y < one.Y + one.Height;
}

// The part of `open` that these corners can cover. Some corners are far outside it.
Rect PlaceOf(std::span<const PaintCorner> corners, const Rect& open) {
  // The limits start out swapped, so the first corner sets both. Without corners the size comes
  // out negative, and with all corners on one side of the area a width or height is 0; IsEmpty
  // catches both.
  vec2 least(open.X, open.Y), most = least + vec2(open.Width, open.Height);
  vec2 low = most, high = least;
  for (auto& corner : corners) {
    low = glm::min(low, corner.Place);
    high = glm::max(high, corner.Place);
  }
  low = glm::max(low, least);
  high = glm::min(high, most);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

void KeptPicture::Begin(ivec2 size) {
  std::swap(_notes, _before);
  _notes.Strokes.clear();
  _notes.Places.clear();
  _notes.Corners.clear();
  _notes.Triangles.clear();
  // Empty tiles mean that there is nothing to compare with, so the pixels are made anew and
  // Changes reports the whole picture.
  if (vec2(size) != _size) _before.Tiles.clear();
  _size = size;
  // Rounded up: 100 pixels need 4 tiles, the last of them 4 pixels wide.
  _tiles = (size + TileSize - 1) / TileSize;
  _notes.Tiles.assign(static_cast<size_t>(_tiles.x) * _tiles.y, 0);
  if (_before.Tiles.empty()) _pixels.Begin(size.x, size.y);
  Clip({0, 0, _size.x, _size.y});
}

void KeptPicture::Clip(const Rect& part) { _pixels.Clip(part); }

void KeptPicture::Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) {
  auto place = PlaceOf(corners, _pixels.Open());
  if (triangles.empty() || IsEmpty(place)) return;
  auto number = Joined(NumberOf(corners), NumberOf(triangles));
  // Strokes keep positions instead of pointers, as the vectors move when they grow. The sizes have
  // to be read before the corners and triangles are appended.
  Add({.FirstCorner = _notes.Corners.size(),
       .Corners = corners.size(),
       .FirstTriangle = _notes.Triangles.size(),
       .Triangles = triangles.size(),
       .Source = picture},
      place, Joined(number, reinterpret_cast<size_t>(picture.Data().get())));
  _notes.Corners.insert(_notes.Corners.end(), corners.begin(), corners.end());
  _notes.Triangles.insert(_notes.Triangles.end(), triangles.begin(), triangles.end());
}

void KeptPicture::FillLasting(const LastingShape& shape) {
  auto size = shape.High - shape.Low;
  auto place = Overlap({shape.Low.x, shape.Low.y, size.x, size.y}, _pixels.Open());
  // Without triangles, Paint would take the stroke for one whose corners are in the notes.
  if (!shape.Triangles.empty() && !IsEmpty(place)) Add({.Lasting = shape}, place, shape.Version);
}

void KeptPicture::Add(Stroke stroke, const Rect& place, size_t number) {
  stroke.Open = _pixels.Open();
  // The same triangles look different when they are cut differently.
  number = Joined(number, NumberOf(std::span<const Rect>(&stroke.Open, 1)));
  ivec2 first = ivec2(place.X, place.Y) / TileSize;
  // An area that ends at pixel 128 gives tile 4, which a picture of 4 tiles lacks. Elsewhere the
  // extra tile is merely hashed too.
  ivec2 last = glm::min(ivec2(place.X + place.Width, place.Y + place.Height) / TileSize, _tiles - 1);
  for (int row = first.y; row <= last.y; row++)
    for (int column = first.x; column <= last.x; column++) {
      auto& tile = _notes.Tiles[row * _tiles.x + column];
      tile = Joined(tile, number);
    }
  _notes.Strokes.push_back(std::move(stroke));
  _notes.Places.push_back(place);
}

std::vector<Rect> KeptPicture::End() {
  auto changes = Changes();
  for (auto& part : changes) Paint(part);
  return changes;
}

// The tiles that have changed, merged into a few large parts.
std::vector<Rect> KeptPicture::Changes() const {
  std::vector<Rect> parts;
  for (int row = 0; row < _tiles.y; row++) {
    auto hasChanged = [&](int column) {
      size_t tile = static_cast<size_t>(row) * _tiles.x + column;
      // The column is checked first, as the run below may step past the end of the row.
      return column < _tiles.x && (_before.Tiles.empty() || _notes.Tiles[tile] != _before.Tiles[tile]);
    };
    for (int column = 0; column < _tiles.x; column++) {
      int first = column;
      while (hasChanged(column)) column++;
      if (column == first) continue;
      Rect part{float(first * TileSize), float(row * TileSize), float((column - first) * TileSize), float(TileSize)};
      part = Overlap(part, {0, 0, _size.x, _size.y});
      // A run just below one of equal width extends it: tiles 2 and 3 in two rows become one part
      // of 64 by 64 pixels.
      auto below = std::ranges::find_if(parts, [&](auto& other) {
        return other.X == part.X && other.Width == part.Width && other.Y + other.Height == part.Y;
      });
      if (below == parts.end())
        parts.push_back(part);
      else
        below->Height += part.Height;
    }
  }
  return parts;
}

void KeptPicture::Paint(const Rect& part) {
  _pixels.Clip(part);
  _pixels.Clear(_ground);
  // Strokes are repeated in their recorded order, because later ones blend with what lies below
  // them.
  for (size_t i = 0; i < _notes.Strokes.size(); i++) {
    if (!Overlaps(_notes.Places[i], part)) continue;
    auto& stroke = _notes.Strokes[i];
    _pixels.Clip(Overlap(stroke.Open, part));
    if (auto& shape = stroke.Lasting; !shape.Triangles.empty())
      _pixels.Fill(shape.Corners, shape.Triangles, {});
    else
      _pixels.Fill({&_notes.Corners[stroke.FirstCorner], stroke.Corners},
                   {&_notes.Triangles[stroke.FirstTriangle], stroke.Triangles}, stroke.Source);
  }
}

}  // namespace engine
