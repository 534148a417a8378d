#pragma once

namespace engine {

inline const vec3 Brightness{0.3f, 0.59f, 0.11f};  // how much red, green and blue contribute to a grey

struct PaintColour {
  uint8_t R = 255, G = 255, B = 255, A = 255;
  static PaintColour Of(const Rgba& colour, float grey = 0);  // a grey of 1 removes all colour
  bool operator==(const PaintColour&) const = default;
};

Rgba operator*(const Rgba& one, const Rgba& other);
Picture Greyed(const Picture& pixels, float grey);
Rect Overlap(const Rect& one, const Rect& other);  // empty if they are apart

struct PaintCorner {
  vec2 Place{0};  // pixels from the lower left corner
  PaintColour Colour;
  vec2 OnPicture{0};  // 0 to 1
};

// A shape that looks the same in many frames. It does not change until the frame is finished.
struct LastingShape {
  std::span<const PaintCorner> Corners;
  std::span<const int> Triangles;
  vec2 Low{0}, High{0};  // its bounds
  size_t Version = 0;    // a new number for each change, different from those of all other shapes
};

// A surface to paint on: the window or a picture in memory.
class PaintTarget {
 public:
  virtual ~PaintTarget() = default;
  vec2 Size() const { return _size; }
  // Triangles of three corners each, from back to front.
  virtual void Fill(std::span<const PaintCorner> corners, std::span<const int> triangles,
                    const Picture& picture = {}) = 0;
  virtual void FillLasting(const LastingShape& shape) { Fill(shape.Corners, shape.Triangles); }
  virtual void Clip(const Rect& part) = 0;  // nothing outside is painted

 protected:
  vec2 _size{0};
};

}  // namespace engine
