/*
 * Paints triangles into an array of pixels, eight at a time. Fill makes a Triangle of each three
 * corners, drops those that cannot show, and fills the others with colours or a picture.
 * ForAllRows turns the triangle into spans, eight rows at once, and Rows::Paint runs through each
 * span, calling a function that turns old pixels into new ones. Colours are multiplied by their
 * alpha when they are blended onto a transparent ground, and Take divides them again. Begin has to
 * come before everything else, since it sets the size that Clip cuts to.
 */
#include "engine/view/memory_target.h"

#include "engine/view/lanes.h"

namespace engine {
namespace {

using namespace Lanes;

// ---- one colour: red, green, blue and alpha

using Bytes = uint8_t __attribute__((ext_vector_type(4)));
using Channels = int32_t __attribute__((ext_vector_type(4)));
using FineChannels = float __attribute__((ext_vector_type(4)));

// Takes a PaintColour or a pixel, since both are the same four bytes. The channels get 32 bits, so
// that they can be multiplied and summed.
template <class Colour>
Channels ChannelsOf(Colour colour) {
  return __builtin_convertvector(std::bit_cast<Bytes>(colour), Channels);
}
FineChannels FineOf(PaintColour colour) { return __builtin_convertvector(ChannelsOf(colour), FineChannels); }

FineChannels Clamped(FineChannels values, FineChannels least, FineChannels most) {
  values = values > least ? values : least;
  return values < most ? values : most;
}

// ---- eight pixels side by side

using Halves = uint16_t __attribute__((ext_vector_type(2 * Count)));  // two for each pixel

// Copied, because a span may start at any pixel, while a plain read of this type expects an
// aligned address.
Words Load(const uint32_t* place) {
  Words pixels;
  std::memcpy(&pixels, place, sizeof pixels);
  return pixels;
}
void Store(uint32_t* place, Words pixels) { std::memcpy(place, &pixels, sizeof pixels); }

// Each channel has 16 bits here: room for a product, or for 256ths.
struct WidePixels {
  // In the 32 bits of each pixel, red and green are the lower halves, blue and alpha the upper
  // ones.
  Halves RedBlue, GreenAlpha;

  static WidePixels Of(Words pixels) {
    auto halves = std::bit_cast<Halves>(pixels);
    return {halves & 0xFF, halves >> 8};
  }
  // Calls `channel` with 0 to 3 for the eight values of that channel. The mask keeps a negative
  // value out of its neighbour: -1 becomes 0xFFFF, which still subtracts one when sums wrap at 16
  // bits.
  static WidePixels Of(std::invocable<int> auto channel) {
    auto pair = [&](int low, int high) {
      return std::bit_cast<Halves>((Words(ToInts(channel(low))) & 0xFFFF) | Words(ToInts(channel(high))) << 16);
    };
    return {pair(0, 2), pair(1, 3)};
  }
  // Picks the lower 16 bits of each channel, so negative values wrap here as well.
  static WidePixels AllOf(Channels colour) {
    auto narrow = std::bit_cast<uint16_t __attribute__((ext_vector_type(8)))>(colour);
    return {narrow.s0404040404040404, narrow.s2626262626262626};
  }
  WidePixels AllLike(int lane) const {
    auto all = [lane](const Halves& pairs) {
      uint32_t pair;
      std::memcpy(&pair, reinterpret_cast<const uint32_t*>(&pairs) + lane, sizeof pair);
      return std::bit_cast<Halves>(Words(pair));
    };
    return {all(RedBlue), all(GreenAlpha)};
  }
  // Drops the 256ths and packs the channels into pixels again: 0x8040 becomes 0x80.
  Words HighBytes() const { return std::bit_cast<Words>(RedBlue >> 8 | (GreenAlpha & 0xFF00)); }
  WidePixels Shifted() const { return {RedBlue >> 8, GreenAlpha >> 8}; }
};
WidePixels operator+(WidePixels a, WidePixels b) { return {a.RedBlue + b.RedBlue, a.GreenAlpha + b.GreenAlpha}; }
WidePixels operator*(WidePixels a, WidePixels b) { return {a.RedBlue * b.RedBlue, a.GreenAlpha * b.GreenAlpha}; }

WidePixels operator*(WidePixels a, Halves b) { return {a.RedBlue * b, a.GreenAlpha * b}; }

// Used before a multiplication by alpha: the alpha channel then becomes 255 times alpha, the same
// scale as the colours.
WidePixels WithSolidAlpha(WidePixels pixels) {
  return {pixels.RedBlue, pixels.GreenAlpha | std::bit_cast<Halves>(Words(0xFF0000))};
}
// Each alpha twice, once for either half of its pixel.
Halves AlphasOf(WidePixels pixels) { return pixels.GreenAlpha.s1133557799bbddff; }

// The colours on top are already multiplied by their alpha, and run from 0 to 255.
Words Cover(Words pixels, WidePixels over, Halves alpha) {
  auto mix = [alpha](Halves under, Halves over) {
    // Together with the next line and HighBytes, this divides by 255 and rounds. With alpha 128,
    // 200 over 100 is 25600 + 12700 + 128 = 38428; adding its 256th part gives 38578, whose high
    // byte is 150. The sum fits 16 bits only while no colour in `over` exceeds 255 times its
    // alpha.
    Halves mixed = over + under * (255 - alpha) + 128;
    return mixed + (mixed >> 8);
  };
  auto under = WidePixels::Of(pixels);
  return WidePixels{mix(under.RedBlue, over.RedBlue), mix(under.GreenAlpha, over.GreenAlpha)}.HighBytes();
}

// On a transparent pixel, the result is multiplied by its alpha.
Words Blend(Words pixels, WidePixels over) {
  Halves alpha = AlphasOf(over);
  return Cover(pixels, WithSolidAlpha(over) * alpha, alpha);
}

// The pixels of a triangle in up to eight rows, one above the other.
struct Rows {
  // `Pixels` is the start of the whole sheet, and `Firsts` count from there, not from the start of
  // a row. Lengths may be 0.
  uint32_t* Pixels;
  int Height;
  std::array<int, Count> Firsts, Lengths;
  Floats X, Y;  // of the middle of each first pixel

  // Calls `begin` with the number of each row. The function that it returns is called with eight pixels at a time, and
  // returns their new colours.
  template <class Begin>
  [[gnu::always_inline]] void Paint(Begin begin) const {
#pragma nounroll
    for (int row = 0; row < Height; row++) {
      auto next = begin(row);
      auto place = Pixels + Firsts[row];
      int rest = Lengths[row];
#pragma nounroll
      // Stops with up to eight pixels left, so that the masked step below handles the end of every
      // span: 19 pixels are two full groups and 3 more.
      for (; rest > Count; rest -= Count, place += Count) Store(place, next(Load(place)));
      Words last = Load(place);
      // Pixels past the end are written back as they were read, even into the next row or the
      // spare ones. Nothing else may therefore paint on the same sheet at the same time.
      Store(place, Numbers < rest ? next(last) : last);
    }
  }
};

// ---- triangles

float FirstPixel(float edge) { return std::ceil(edge - 0.5f); }

// The colour multiplied by its alpha.
Channels Weighed(Channels colour) {
  auto alpha = colour.aaaa;
  // Alpha itself is multiplied by 255 and so stays as it is.
  alpha.a = 255;
  return colour * alpha / 255;
}

// The pixels of the picture that is being painted.
class Texels {
 public:
  explicit Texels(const PictureData& picture)
      : _pixels(reinterpret_cast<const uint32_t*>(picture.Pixels.data())),
        _width(picture.Width),
        _last(picture.Width - 1, picture.Height - 1) {}

  // The single pixel at each place, for pictures painted at their own size. Places outside get the
  // nearest pixel of the border.
  WidePixels At(Floats x, Floats y) const {
    return WidePixels::Of(Take(ToInts(Clamp(y, 0, _last.y)) * _width + ToInts(Clamp(x, 0, _last.x))));
  }

  // A mix of the four pixels around each place, weighted by distance. Colours are multiplied by their alpha, or
  // transparent pixels would darken the edges.
  WidePixels Between(Floats x, Floats y) const {
    // The middle of pixel n is at n + 0.5. Place 3.0 becomes 2.5: column 2, with 128 of 256 parts
    // from the column to its right.
    x = Clamp(x - 0.5f, 0, _last.x);
    y = Clamp(y - 0.5f, 0, _last.y);
    Ints column = ToInts(x), row = ToInts(y), place = row * _width + column;
    Ints right = ToInts((x - ToFloats(column)) * 256), upper = ToInts((y - ToFloats(row)) * 256);
    // In the last column or row the neighbour is the pixel itself, so nothing outside the picture
    // is read.
    Ints toRight = column < static_cast<int>(_last.x) ? Ints(1) : Ints(0);
    Ints toUpper = row < static_cast<int>(_last.y) ? Ints(_width) : Ints(0);
    Ints both = right * upper >> 8;
    // The four parts add up to 256, whatever `both` was rounded to: 128 to the right and 64 up
    // give 96, 96, 32 and 32. The sum is then at most 255 * 256, which fits 16 bits.
    auto sum = Share(place, 256 - right - upper + both) + Share(place + toRight, right - both) +
               Share(place + toUpper, upper - both) + Share(place + toRight + toUpper, both);
    return sum.Shifted();
  }

 private:
  Words Take(Ints places) const {
    Words taken;
#pragma unroll
    for (int lane = 0; lane < Count; lane++) taken[lane] = _pixels[places[lane]];
    return taken;
  }
  // The pixels there, multiplied by `part` 256ths.
  WidePixels Share(Ints places, Ints part) const {
    auto taken = Take(places);
    Words alpha = taken >> 24;
    // Stretches alpha from 0..255 to 0..256, so an opaque pixel keeps its full part.
    Words weight = (alpha + (alpha >> 7)) * Words(part) >> 8;
    return WithSolidAlpha(WidePixels::Of(taken)) * std::bit_cast<Halves>(weight | weight << 16);
  }

  const uint32_t* _pixels;
  int _width;
  vec2 _last;
};

// The pixels that may be painted on.
struct Sheet {
  uint32_t* Pixels;
  int Width;
  float Left, Right, Bottom, Top;
};

// One triangle, its corners in either direction. MayShow has to agree before it is filled, because
// the slopes are divided by the area. It refers to the corners and the sheet, which must outlive
// it.
class Triangle {
 public:
  Triangle(const PaintCorner& a, const PaintCorner& b, const PaintCorner& c, const Sheet& sheet)
      : _a(a), _b(b), _c(c), _toB(b.Place - a.Place), _toC(c.Place - a.Place), _sheet(sheet) {
    // Twice the area, negative for one of the two directions. The slopes come out right for both,
    // as their numerators change sign too.
    _area = _toB.x * _toC.y - _toB.y * _toC.x;
    _firstRow = Greater(FirstPixel(Less(Less(a.Place.y, b.Place.y), c.Place.y)), sheet.Bottom);
    _endRow = Less(FirstPixel(Greater(Greater(a.Place.y, b.Place.y), c.Place.y)), sheet.Top);
  }

  // Many triangles are too thin to cover the middle of any pixel, or to have a slope.
  bool MayShow() const {
    float left = Greater(FirstPixel(Less(Less(_a.Place.x, _b.Place.x), _c.Place.x)), _sheet.Left);
    float right = Less(FirstPixel(Greater(Greater(_a.Place.x, _b.Place.x), _c.Place.x)), _sheet.Right);
    // Width and height are whole numbers here, so this asks for at least one column, one row and
    // an area that can be divided by.
    return Less(Less(right - left, _endRow - _firstRow), std::abs(_area)) >= 1e-3f;
  }

  void FillWithColours() const {
    bool isSolid = (_a.Colour.A & _b.Colour.A & _c.Colour.A) == 255;
    auto colour = std::bit_cast<uint32_t>(_a.Colour);
    bool isEven = colour == std::bit_cast<uint32_t>(_b.Colour) && colour == std::bit_cast<uint32_t>(_c.Colour);
    // From the cheapest way to the dearest: one opaque colour needs no old pixels and no slopes,
    // opaque shades need no blending, and the rest needs both.
    if (isEven && isSolid)
      ForAllRows([=](const Rows& rows) { rows.Paint([=](int) { return [=](Words) { return Words(colour); }; }); });
    else if (isSolid)
      Shade([](Words, WidePixels fine) { return fine.HighBytes(); });
    else
      Shade([](Words pixels, WidePixels fine) { return Blend(pixels, fine.Shifted()); });
  }

  void FillWithPicture(const PictureData& picture) const {
    vec2 size(picture.Width, picture.Height);
    vec2 atA = _a.OnPicture * size;
    auto [perColumn, perRow] = SlopesOf(atA, _b.OnPicture * size, _c.OnPicture * size);
    const Texels texels(picture);
    auto tint = ChannelsOf(_a.Colour);
    auto isAbout = [](vec2 slope, vec2 whole) { return glm::distance(slope, whole) < 1e-4f; };
    // One picture pixel per painted pixel, upright: mixing neighbours would only blur it. These
    // colours are not yet multiplied by alpha, so Blend does that.
    if (isAbout(perColumn, {1, 0}) && isAbout(perRow, {0, 1}))
      Show(atA, perColumn, perRow, [=, tint = WidePixels::AllOf(tint + 1)](Words pixels, Floats x, Floats y) {
        return Blend(pixels, (texels.At(x, y) * tint).Shifted());
      });
    else
      Show(atA, perColumn, perRow, [=, tint = WidePixels::AllOf(Weighed(tint) + 1)](Words pixels, Floats x, Floats y) {
        auto over = (texels.Between(x, y) * tint).Shifted();
        return Cover(pixels, over * Halves(255), AlphasOf(over));
      });
  }

 private:
  static float Less(float one, float other) { return one < other ? one : other; }
  static float Greater(float one, float other) { return one > other ? one : other; }

  // How much a linear value grows per column and per row.
  template <class T>
  std::pair<T, T> SlopesOf(T atA, T atB, T atC) const {
    // With B 4 columns to the right of A, C 2 rows above A, and values 0, 8 and 0, the area is 8,
    // `toB` is 1 and `toC` 0: the value grows by 2 per column and by 0 per row.
    T toB = (atB - atA) / _area;
    T toC = (atC - atA) / _area;
    return {toB * _toC.y - toC * _toB.y, toC * _toB.x - toB * _toC.x};
  }

  // Calls `put` with the pixels and their place in the picture.
  template <class Put>
  void Show(vec2 atA, vec2 perColumn, vec2 perRow, Put put) const {
    ForAllRows([=, origin = _a.Place](const Rows& rows) {
      rows.Paint([&](int row) {
        vec2 first = atA + perColumn * (rows.X[row] - origin.x) + perRow * (rows.Y[row] - origin.y);
        return [=, steps = Steps](Words pixels) mutable {
          // Computed from the start of the row each time, so rounding errors do not add up along a
          // long span.
          Floats x = first.x + perColumn.x * steps, y = first.y + perColumn.y * steps;
          steps += Count;
          return put(pixels, x, y);
        };
      });
    });
  }

  // Calls `put` with the pixels and their colours, in 256ths.
  template <class Put>
  void Shade(Put put) const {
    constexpr float fine = 256, most = 255 * fine;
    // Half a level is added, so that cutting off the 256ths rounds to the nearest level: 200
    // becomes 51328, which may drift by almost 128 either way and still show as 200.
    FineChannels atA = (FineOf(_a.Colour) + 0.5f) * fine;
    auto [perColumn, perRow] = SlopesOf(atA, (FineOf(_b.Colour) + 0.5f) * fine, (FineOf(_c.Colour) + 0.5f) * fine);
    // The limit also keeps the conversions to integers below in range, which a very thin triangle
    // could exceed.
    FineChannels step = Clamped(perColumn, -most, most);  // it is only steeper where each row has a single pixel
    auto ofLanes = WidePixels::Of([&](int channel) { return Steps * step[channel]; });
    auto stride = WidePixels::AllOf(__builtin_convertvector(step * Count, Channels));
    ForAllRows([=, origin = _a.Place](const Rows& rows) {
      auto firsts = WidePixels::Of([&](int channel) {
        Floats value = atA[channel] + perColumn[channel] * (rows.X - origin.x) + perRow[channel] * (rows.Y - origin.y);
        // The middle of a first pixel can lie slightly outside the triangle through rounding;
        // unclamped, its colour could wrap from black to white.
        return Clamp(value, fine / 2, most + fine / 2);
      });
      rows.Paint([&](int row) {
        return [=, colours = firsts.AllLike(row) + ofLanes](Words pixels) mutable {
          // Hands out the current eight colours and moves on by eight pixels. Falling channels
          // work by wrapping at 16 bits, and lanes past the end of the span may hold nonsense, as
          // they are masked.
          return put(pixels, std::exchange(colours, colours + stride));
        };
      });
    });
  }

  // Two neighbouring triangles never both paint a pixel on their shared edge: the pixel's middle decides, and both
  // compute the edge from its lower end.
  template <class Paint>
  [[gnu::always_inline]] void ForAllRows(Paint paint) const {
    const vec2 points[] = {_a.Place, _b.Place, _c.Place};
    int aOverB = points[0].y > points[1].y, aOverC = points[0].y > points[2].y, bOverC = points[1].y > points[2].y;
    vec2 sorted[3];  // without branches, which the processor could not predict
    // Each index is the number of corners that come before this one. Heights 5, 1 and 3 put A at
    // 2, B at 0 and C at 1. Equal heights keep the order A, B, C, so no place is filled twice.
    sorted[aOverB + aOverC] = points[0];
    sorted[1 - aOverB + bOverC] = points[1];
    sorted[2 - aOverC - bOverC] = points[2];
    auto [low, middle, high] = sorted;
    // The tiny height avoids a division by zero on a level edge, whose slope no painted row uses.
    auto lean = [](vec2 from, vec2 to) { return (to.x - from.x) / Greater(to.y - from.y, 1e-9f); };
    float longLean = lean(low, high), lowLean = lean(low, middle), highLean = lean(middle, high);

    const Sheet sheet = _sheet;
    for (int row = static_cast<int>(_firstRow), end = static_cast<int>(_endRow); row < end; row += Count) {
      Floats y = Steps + (static_cast<float>(row) + 0.5f);
      // `one` is on the long edge from the lowest to the highest corner, `other` on the two
      // shorter ones. Which is on the left depends on the triangle, hence Min and Max.
      Floats one = low.x + (y - low.y) * longLean;
      Floats other = y < middle.y ? low.x + (y - low.y) * lowLean : middle.x + (y - middle.y) * highLean;
      // The same rule as in FirstPixel. A row outside the sheet's sides gets equal limits and so a
      // length of 0.
      Floats left = Clamp(Ceil(Min(one, other) - 0.5f), sheet.Left, sheet.Right);
      Floats right = Clamp(Ceil(Max(one, other) - 0.5f), sheet.Left, sheet.Right);
      paint(Rows{.Pixels = sheet.Pixels,
                 .Height = std::min(Count, end - row),
                 .Firsts = std::bit_cast<std::array<int, Count>>((Numbers + row) * sheet.Width + ToInts(left)),
                 .Lengths = std::bit_cast<std::array<int, Count>>(ToInts(right - left)),
                 .X = left + 0.5f,
                 .Y = y});
    }
  }

  const PaintCorner &_a, &_b, &_c;
  vec2 _toB, _toC;
  const Sheet& _sheet;
  float _area, _firstRow, _endRow;
};

}  // namespace

void MemoryTarget::Begin(int width, int height, PaintColour ground) {
  _width = width;
  _size = vec2(width, height);
  // Eight pixels are written at a time, so the last row needs spare ones behind it. They keep their values.
  _pixels.assign(static_cast<size_t>(width) * height + Count, std::bit_cast<uint32_t>(ground));
  // Needs the new size, to which it cuts.
  Clip({0, 0, _size.x, _size.y});
}

// Replaces the open area instead of narrowing it. An edge at 1.2 with a width of 3 opens columns 1
// to 3. The upper limits are kept from falling below the lower ones, so a part outside the picture
// gives an empty area, not a negative one.
void MemoryTarget::Clip(const Rect& part) {
  auto low = glm::clamp(vec2(FirstPixel(part.X), FirstPixel(part.Y)), vec2(0), _size);
  auto high = glm::clamp(vec2(FirstPixel(part.X + part.Width), FirstPixel(part.Y + part.Height)), low, _size);
  _open = {low.x, low.y, high.x - low.x, high.y - low.y};
}

void MemoryTarget::Clear(PaintColour ground) {
  for (int row = static_cast<int>(_open.Y), end = row + static_cast<int>(_open.Height); row < end; row++)
    std::fill_n(_pixels.data() + static_cast<size_t>(row) * _width + static_cast<int>(_open.X),
                static_cast<int>(_open.Width), std::bit_cast<uint32_t>(ground));
}

void MemoryTarget::Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) {
  const Sheet sheet{_pixels.data(), _width, _open.X, _open.X + _open.Width, _open.Y, _open.Y + _open.Height};
  auto pixels = picture.Data().get();
  // One or two indices left over at the end are ignored.
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    Triangle triangle(corners[triangles[i]], corners[triangles[i + 1]], corners[triangles[i + 2]], sheet);
    if (!triangle.MayShow()) continue;
    if (pixels)
      triangle.FillWithPicture(*pixels);
    else
      triangle.FillWithColours();
  }
}

Picture MemoryTarget::Take(int fineness) const {
  int width = _width / fineness, height = static_cast<int>(_size.y) / fineness;
  std::string result(static_cast<size_t>(width) * height * 4, '\0');
  auto taken = reinterpret_cast<uint8_t*>(result.data());
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++, taken += 4) {
      Channels sum = 0;
      for (int row = y * fineness; row < (y + 1) * fineness; row++)
        for (int column = x * fineness; column < (x + 1) * fineness; column++)
          sum += ChannelsOf(_pixels[row * _width + column]);
      // The result is already transparent there, and the next line would divide by zero.
      if (sum.a == 0) continue;
      // Divides by the summed alpha, so transparent pixels do not darken the colour. With a
      // fineness of 2, one opaque pixel of red 200 among three transparent ones gives red 200 and
      // alpha 63.
      FineChannels colour = __builtin_convertvector(sum, FineChannels) * 255 / static_cast<float>(sum.a) + 0.5f;
      colour.a = static_cast<float>(sum.a) / static_cast<float>(fineness * fineness);
      auto bytes = __builtin_convertvector(__builtin_convertvector(Clamped(colour, 0, 255), Channels), Bytes);
      std::memcpy(taken, &bytes, sizeof bytes);
    }
  return Picture(width, height, std::move(result));
}

void MemoryTarget::CopyForScreen(const Rect& part, void* rows, int pitch) const {
  int left = static_cast<int>(part.X), top = static_cast<int>(part.Y + part.Height);
  for (int y = static_cast<int>(part.Y); y < top; y++) {
    auto from = _pixels.data() + static_cast<size_t>(y) * _width + left;
    // The lowest row of the picture is the last one in `rows`. `pitch` is in bytes, hence the char
    // pointer.
    auto row = static_cast<char*>(rows) + (static_cast<size_t>(_size.y) - 1 - y) * pitch;
    std::transform(from, from + static_cast<int>(part.Width), reinterpret_cast<uint32_t*>(row) + left,
                   [](uint32_t pixel) { return __builtin_bswap32(pixel) >> 8; });
  }
}

}  // namespace engine
