#include "engine/view/memory_target.h"

namespace engine {
namespace {

// Four numbers that are reckoned at once: red, green, blue and alpha.
using Four = int32_t __attribute__((vector_size(16)));
using FourBytes = uint8_t __attribute__((vector_size(4)));

Four Split(uint32_t pixel) { return __builtin_convertvector(std::bit_cast<FourBytes>(pixel), Four); }
uint32_t Join(Four colour) { return std::bit_cast<uint32_t>(__builtin_convertvector(colour, FourBytes)); }
Four Clamped(Four value, int most) {
  value = value < 0 ? Four{} : value;
  Four limit{most, most, most, most};
  return value > limit ? limit : value;
}

// Over a clear pixel colours come out multiplied by their alpha.
uint32_t Blend(uint32_t below, Four colour) {
  int alpha = colour[3];
  colour[3] = 255;
  auto mixed = colour * alpha + Split(below) * (255 - alpha) + 128;
  return Join((mixed + (mixed >> 8)) >> 8);
}

int FirstPixel(float edge) { return static_cast<int>(std::ceil(edge - 0.5f)); }

// A value that changes evenly over a triangle.
struct Slope {
  float AcrossX, AcrossY;
  Slope(const PaintCorner& a, const PaintCorner& b, const PaintCorner& c, float valueA, float valueB, float valueC) {
    auto ab = b.Place - a.Place, ac = c.Place - a.Place;
    float area = ab.x * ac.y - ab.y * ac.x, toB = valueB - valueA, toC = valueC - valueA;
    AcrossX = (toB * ac.y - toC * ab.y) / area;
    AcrossY = (toC * ab.x - toB * ac.x) / area;
  }
};

}  // namespace

struct MemoryTarget::Span {
  uint32_t *First, *End;
  vec2 Place;  // of the middle of the first pixel
};

void MemoryTarget::Begin(int width, int height, PaintColour ground) {
  _width = width;
  _size = vec2(width, height);
  _pixels.assign(static_cast<size_t>(width) * height, std::bit_cast<uint32_t>(ground));
  Clip({0, 0, _size.x, _size.y});
}

void MemoryTarget::Clip(const Rect& part) {
  _left = std::max(FirstPixel(part.X), 0);
  _right = std::min(FirstPixel(part.X + part.Width), _width);
  _bottom = std::max(FirstPixel(part.Y), 0);
  _top = std::min(FirstPixel(part.Y + part.Height), static_cast<int>(_size.y));
}

void MemoryTarget::Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) {
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    auto &a = corners[triangles[i]], &b = corners[triangles[i + 1]], &c = corners[triangles[i + 2]];
    auto ab = b.Place - a.Place, ac = c.Place - a.Place;
    if (std::abs(ab.x * ac.y - ab.y * ac.x) < 1e-3f) continue;  // too thin to have a slope
    if (picture)
      FillTriangle(a, b, c, *picture.Data());
    else
      FillTriangle(a, b, c);
  }
}

// Neighbours share each pixel of their edge fairly: its middle counts, and both reckon the edge from its lower end.
template <class Paint>
void MemoryTarget::ForEachSpan(const PaintCorner& a, const PaintCorner& b, const PaintCorner& c, Paint paint) {
  std::array points{a.Place, b.Place, c.Place};
  std::ranges::sort(points,
                    [](vec2 one, vec2 other) { return one.y < other.y || (one.y == other.y && one.x < other.x); });
  auto [low, middle, high] = points;
  auto edge = [](vec2 from, vec2 to) { return to.y > from.y ? (to.x - from.x) / (to.y - from.y) : 0; };
  float longStep = edge(low, high), lowStep = edge(low, middle), highStep = edge(middle, high);
  int first = std::max(FirstPixel(low.y), _bottom), end = std::min(FirstPixel(high.y), _top);
  for (int row = first; row < end; row++) {
    float y = static_cast<float>(row) + 0.5f;
    float one = low.x + (y - low.y) * longStep;
    float other = y < middle.y ? low.x + (y - low.y) * lowStep : middle.x + (y - middle.y) * highStep;
    int from = std::max(FirstPixel(std::min(one, other)), _left),
        to = std::min(FirstPixel(std::max(one, other)), _right);
    if (from >= to) continue;
    auto pixels = _pixels.data() + static_cast<size_t>(row) * _width;
    paint(Span{pixels + from, pixels + to, vec2(static_cast<float>(from) + 0.5f, y)});
  }
}

void MemoryTarget::FillTriangle(const PaintCorner& a, const PaintCorner& b, const PaintCorner& c) {
  auto colour = std::bit_cast<uint32_t>(a.Colour);
  bool isSolid = a.Colour.A == 255 && b.Colour.A == 255 && c.Colour.A == 255;
  if (a.Colour == b.Colour && b.Colour == c.Colour) {
    if (isSolid) {
      ForEachSpan(a, b, c, [=](Span span) { std::fill(span.First, span.End, colour); });
      return;
    }
    auto parts = Split(colour);
    ForEachSpan(a, b, c, [=](Span span) {
      for (auto pixel = span.First; pixel < span.End; pixel++) *pixel = Blend(*pixel, parts);
    });
    return;
  }
  constexpr int fraction = 16;  // bits behind the point
  constexpr float one = 1 << fraction;
  auto colourA = Split(colour), colourB = Split(std::bit_cast<uint32_t>(b.Colour)),
       colourC = Split(std::bit_cast<uint32_t>(c.Colour));
  Four step;
  vec4 start, down, across;
  for (int i = 0; i < 4; i++) {
    Slope slope(a, b, c, static_cast<float>(colourA[i]), static_cast<float>(colourB[i]),
                static_cast<float>(colourC[i]));
    across[i] = std::clamp(slope.AcrossX, -255.f, 255.f);
    down[i] = std::clamp(slope.AcrossY, -255.f, 255.f);
    start[i] = static_cast<float>(colourA[i]) + 0.5f;
    step[i] = static_cast<int32_t>(across[i] * one);
  }
  auto first = [&, place = a.Place](vec2 at) {
    auto value = glm::clamp(start + across * (at.x - place.x) + down * (at.y - place.y), vec4(0), vec4(255.99f)) * one;
    return Four{static_cast<int32_t>(value.r), static_cast<int32_t>(value.g), static_cast<int32_t>(value.b),
                static_cast<int32_t>(value.a)};
  };
  constexpr int most = (256 << fraction) - 1;
  ForEachSpan(a, b, c, [&](Span span) {
    auto value = first(span.Place);
    if (isSolid)
      for (auto pixel = span.First; pixel < span.End; pixel++, value += step)
        *pixel = Join(Clamped(value, most) >> fraction);
    else
      for (auto pixel = span.First; pixel < span.End; pixel++, value += step)
        *pixel = Blend(*pixel, Clamped(value, most) >> fraction);
  });
}

void MemoryTarget::FillTriangle(const PaintCorner& a, const PaintCorner& b, const PaintCorner& c,
                                const PictureData& picture) {
  auto size = vec2(picture.Width, picture.Height);
  auto atA = a.OnPicture * size, atB = b.OnPicture * size, atC = c.OnPicture * size;
  Slope x(a, b, c, atA.x, atB.x, atC.x), y(a, b, c, atA.y, atB.y, atC.y);
  auto tint = Split(std::bit_cast<uint32_t>(a.Colour)) + 1;
  auto texels = reinterpret_cast<const uint32_t*>(picture.Pixels.data());
  ForEachSpan(a, b, c, [&, place = a.Place](Span span) {
    auto away = span.Place - place;
    auto at = atA + vec2(x.AcrossX * away.x + x.AcrossY * away.y, y.AcrossX * away.x + y.AcrossY * away.y);
    for (auto pixel = span.First; pixel < span.End; pixel++, at += vec2(x.AcrossX, y.AcrossX)) {
      int column = std::clamp(static_cast<int>(at.x), 0, picture.Width - 1);
      int row = std::clamp(static_cast<int>(at.y), 0, picture.Height - 1);
      auto colour = Split(texels[row * picture.Width + column]);
      if (colour[3] > 0) *pixel = Blend(*pixel, colour * tint >> 8);
    }
  });
}

Picture MemoryTarget::Take(int fineness) const {
  int width = _width / fineness, height = static_cast<int>(_size.y) / fineness;
  std::string result(static_cast<size_t>(width) * height * 4, '\0');
  auto taken = reinterpret_cast<uint8_t*>(result.data());
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++, taken += 4) {
      Four sum{};
      for (int i = 0; i < fineness * fineness; i++)
        sum += Split(_pixels[static_cast<size_t>(y * fineness + i / fineness) * _width + x * fineness + i % fineness]);
      int alpha = sum[3];
      if (alpha == 0) continue;
      for (int i = 0; i < 3; i++) taken[i] = static_cast<uint8_t>(std::min((sum[i] * 255 + alpha / 2) / alpha, 255));
      taken[3] = static_cast<uint8_t>(alpha / (fineness * fineness));
    }
  return Picture(width, height, std::move(result));
}

}  // namespace engine
