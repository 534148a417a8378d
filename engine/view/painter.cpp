/*
 * Turns pictures, sprites, glyphs and text, given in an object's own units, into coloured
 * triangles on the paint target. Show builds sprites from filled shapes and glyphs, and hands
 * other pictures to ShowPixels. All painting ends in ShowPixels, Fill or FillSpot, which project
 * each corner with ToTarget and tint it with ColourOf, so that Mood applies throughout. ScaleAt
 * gives the target pixels per unit, which decide the size of letters, the steps of round corners
 * and the width of soft edges.
 */
#include "engine/view/painter.h"

#include "engine/view/fonts.h"
#include "engine/view/recent.h"

namespace engine {
namespace {

Rgba Mixed(const Rgba& from, const Rgba& to, float share) {
  return {std::lerp(from.R, to.R, share), std::lerp(from.G, to.G, share), std::lerp(from.B, to.B, share),
          std::lerp(from.A, to.A, share)};
}
Rgba Faded(Rgba colour, float alpha) {
  colour.A *= alpha;
  return colour;
}
Rgba Darker(const Rgba& colour, float share) {
  return {colour.R * share, colour.G * share, colour.B * share, colour.A};
}
Rect Inset(const Rect& place, float by) {
  return {place.X + by, place.Y + by, place.Width - 2 * by, place.Height - 2 * by};
}
vec2 MiddleOf(const Rect& place) { return {place.X + place.Width / 2, place.Y + place.Height / 2}; }

// Letters come in whole pixels, so they are a little larger or smaller than in the layout. Each line is scaled as a
// whole, starting from its alignment. Otherwise one run would cover the blank before the next, and lines would not
// start at the same place.
float Growth(float pixels) { return pixels < 1 ? 0 : std::round(pixels) / pixels - 1; }

// Without this, large pictures would show single pixels, and flicker.
Picture Halved(const Picture& picture) {
  static Static<Remembered<64, std::shared_ptr<PictureData>, Picture>> halves;
  auto size = vec2(picture.Width(), picture.Height());
  return halves->Get(picture.Data(), [&] {
    return picture.Cut({0, 0, size.x, size.y}, (picture.Width() + 1) / 2, (picture.Height() + 1) / 2);
  });
}

// The outline of a shape with round corners, from top to bottom, and the triangles that fill it. The edge is faded, so
// each point of the outline has two vertices: one inside the edge and one outside.
struct RoundOutline {
  static constexpr int MostSteps = 12;  // of a round corner
  // Two ends of steps + 1 rows, two sides and two vertices per point: 12 steps need 2 * 13 * 2 * 2
  // = 104.
  static constexpr int MostCorners = 8 * (MostSteps + 1);
  struct Point {
    vec2 Corner;  // 0 0 is the lower left one
    vec2 Outwards;
  };
  std::vector<Point> Points;
  std::vector<int> Triangles;

  static const RoundOutline& WithSteps(int steps) {
    // A map does not move its elements, so references handed out stay valid when other step counts
    // are added.
    static std::map<int, RoundOutline> s_outlines;
    return s_outlines.try_emplace(steps, steps).first->second;
  }

  explicit RoundOutline(int steps) {
    for (float end : {0.f, 1.f})
      for (int i = 0; i <= steps; i++) {
        // The first end sweeps the upper corners from straight up to sideways, the second the
        // lower ones from sideways to straight down. Between the two lie the straight sides.
        float angle = (end + static_cast<float>(i) / static_cast<float>(steps)) * std::numbers::pi_v<float> / 2;
        Points.push_back({{1, 1 - end}, {std::sin(angle), std::cos(angle)}});
        Points.push_back({{0, 1 - end}, {-std::sin(angle), std::cos(angle)}});
      }
    auto quad = [this](int a, int b, int c, int d) { Triangles.insert(Triangles.end(), {a, b, c, a, c, d}); };
    // The first vertex of the last row. Each row has four vertices, and the loop joins it to the
    // next row, so it must stop before the last.
    int last = 2 * static_cast<int>(Points.size()) - 4;
    for (int at = 0; at < last; at += 4) {  // right inside, right outside, left inside, left outside
      quad(at + 2, at, at + 4, at + 6);
      quad(at, at + 1, at + 5, at + 4);
      quad(at + 3, at + 2, at + 6, at + 7);
    }
    // The soft edges above the first row and below the last, which the loop leaves open.
    quad(3, 1, 0, 2);
    quad(last + 2, last, last + 1, last + 3);
  }
};

// Enough steps to stay within a third of a pixel of the true circle.
int StepsOfCorner(float pixelsOfRadius) {
  // A radius of 20 pixels gives 5 steps. The upper limit keeps the outline within the array in
  // Fill, the lower one prevents a division by zero in RoundOutline.
  return static_cast<int>(std::clamp(std::ceil(std::sqrt(pixelsOfRadius)), 1.f, float{RoundOutline::MostSteps}));
}

constexpr float SpotRings[] = {0, 0.45f, 0.75f, 1}, SpotAlphas[] = {1, 0.8f, 0.3f, 0};

}  // namespace

vec2 Painter::ToTarget(vec3 place) const {
  auto seen = _toTarget * vec4(place, 1);
  // Level with the eye or behind it, w is 0 or less. The limit avoids dividing by zero and
  // mirroring such places.
  return vec2(seen) / std::max(seen.w, 1e-4f);
}

float Painter::ScaleAt(vec3 place) const {
  auto from = ToTarget(place);
  return std::max(glm::distance(from, ToTarget(place + vec3(1, 0, 0))),
                  glm::distance(from, ToTarget(place + vec3(0, 1, 0))));
}

PaintColour Painter::ColourOf(const Rgba& colour) const { return PaintColour::Of(colour * Mood.Tint, Mood.Grey); }

void Painter::Show(const Picture& picture, const Rect& place, const PictureStyle& style) {
  if (place.Width <= 0 || place.Height <= 0 || style.Tint.A * Mood.Tint.A <= 0) return;
  if (!picture) {
    ShowSprite({.Shape = SpriteShape::Box}, place, style);
    return;
  }
  if (picture.Data()->Sprite) {
    ShowSprite(*picture.Data()->Sprite, place, style);
    return;
  }
  auto pixels = picture;
  // A picture 512 wide on 100 pixels is halved to 256, then to 128. The height test ends the loop
  // even if the width on the target is 0.
  float width = place.Width * ScaleAt(vec3(MiddleOf(place), 0));
  while (pixels.Width() >= 2 * width && pixels.Height() > 1) pixels = Halved(pixels);
  float fill = std::clamp(style.Fill, 0.f, 1.f);
  // Keeps the left edge in place: at a width of 100 and a fill of 0.25, the middle moves 37.5 to
  // the left. The picture is cut off, not squeezed, since ShowPixels gets the same share.
  auto middle = MiddleOf(place) - vec2(place.Width * (1 - fill) / 2, 0);
  ShowPixels(pixels, vec3(middle, 0), {place.Width * fill, place.Height}, style.Tint, {0, fill});
}

void Painter::ShowSprite(const SpriteData& sprite, const Rect& place, const PictureStyle& style) {
  if (sprite.Shape == SpriteShape::Spot) {
    FillSpot(place, Faded(sprite.Color * style.Tint, 0.75f));
    return;
  }
  bool isGlyphAlone = sprite.Shape == SpriteShape::None;
  if (!isGlyphAlone) ShowShape(sprite, place, style);
  if (sprite.Glyph.empty()) return;
  float size = std::min(place.Width, place.Height) * (isGlyphAlone ? 1 : 0.66f);
  ShowGlyph(sprite.Glyph, vec3(MiddleOf(place), 0), size, isGlyphAlone ? style.Tint : Faded({}, style.Tint.A));
}

// From back to front: shadow, line, lip, face, shine.
void Painter::ShowShape(const SpriteData& sprite, Rect place, const PictureStyle& style) {
  place.Width *= std::clamp(style.Fill, 0.f, 1.f);
  if (place.Width <= 0) return;
  auto colour = sprite.Color * style.Tint;
  float radius = sprite.Radius;
  if (sprite.Shape == SpriteShape::Box) radius = 0;
  // Fill limits this to half the shorter side, so a place of 100 by 60 gets a radius of 30.
  if (sprite.Shape == SpriteShape::Circle) radius = place.Width + place.Height;  // as round as possible
  if (sprite.Shadow > 0) {
    static const Rgba night{0.17f, 0.15f, 0.27f};
    auto shadow = Faded(night, 0.35f * style.Tint.A);
    Fill({place.X, place.Y - sprite.Shadow / 2, place.Width, place.Height}, radius + sprite.Shadow * 0.3f, shadow,
         shadow, sprite.Shadow * 1.6f);
  }
  if (sprite.Line) {
    auto line = Faded(*sprite.Line, style.Tint.A);
    Fill(place, radius, line, line);
    place = Inset(place, sprite.Width);
    radius = std::max(0.f, radius - sprite.Width);
  }
  if (sprite.Lip > 0) {
    auto lip = Darker(colour, 0.76f);
    // Painted over the whole place; the raised face then leaves only a strip at the bottom
    // visible.
    Fill(place, radius, lip, lip);
    place.Y += sprite.Lip;
    place.Height -= sprite.Lip;
  }
  Fill(place, radius, colour, style.GradientTo.value_or(colour));
  if (sprite.Shine > 0) {
    auto shine = Faded({}, sprite.Shine * style.Tint.A);
    // Fill limits the radius too, but here the width depends on it: the radius of a circle, width
    // plus height, would make it negative.
    radius = std::min(radius, std::min(place.Width, place.Height) / 2);
    Fill({place.X + radius * 0.45f, place.Y + place.Height - 23, place.Width - radius * 0.9f, 9}, 5, shine, shine);
  }
}

void Painter::ShowGlyph(const std::string& glyph, vec3 middle, float size, const Rgba& tint) {
  int pixels = static_cast<int>(std::lround(size * ScaleAt(middle)));
  if (pixels < 1) return;
  if (auto picture = Fonts::Glyph(glyph, std::min(pixels, 512))) ShowPixels(picture, middle, vec2(size), tint);
}

void Painter::ShowPiece(const Picture& picture, vec3 middle, float size, const Rgba& tint) {
  // The copy shares the target and the mood. Its matrix keeps only the projected middle and the
  // scale there, so the piece stays upright and undistorted however the object is turned.
  auto turned = *this;
  float scale = ScaleAt(middle);
  turned._toTarget = glm::translate(glm::mat4(1), vec3(ToTarget(middle), 0)) * glm::scale(glm::mat4(1), vec3(scale));
  turned.Show(picture, {-size / 2, -size / 2, size, size}, {.Tint = tint});
}

// `part` is the range of the picture's width to show, from 0 to 1.
void Painter::ShowPixels(const Picture& pixels, vec3 middle, vec2 size, const Rgba& tint, vec2 part) {
  auto half = size / 2.f;
  std::array<PaintCorner, 4> corners;
  auto colour = ColourOf(tint);
  if (colour.A == 0) return;
  for (int i = 0; i < 4; i++) {
    // Goes round from the lower left: 0 0, 1 0, 1 1, 0 1. The fitting and the triangles below rely
    // on corners 0 and 2 being opposite.
    vec2 side(i == 1 || i == 2 ? 1 : 0, i / 2);
    corners[i] = {
        ToTarget(middle + vec3((side * 2.f - 1.f) * half, 0)), colour, {part[static_cast<int>(side.x)], side.y}};
  }
  // Upright pictures that already have the right size stay sharp.
  auto span = corners[2].Place - corners[0].Place;
  auto exact = vec2(static_cast<float>(pixels.Width()) * (part.y - part.x), pixels.Height());
  bool isUpright = std::abs(corners[1].Place.y - corners[0].Place.y) < 0.01f && span.x > 0 && span.y > 0;
  if (isUpright && glm::all(glm::lessThan(glm::abs(span - exact), vec2(1.01f)))) {
    // A picture 32 wide that would cover 32.6 pixels from 10.4 starts at round(10.4 + 0.3) = 11
    // and ends at 43, so each of its pixels meets one on the target.
    auto corner = glm::round(corners[0].Place + (span - exact) / 2.f);
    corners[0].Place = corner;
    corners[2].Place = corner + exact;
    corners[1].Place = {corners[2].Place.x, corner.y};
    corners[3].Place = {corner.x, corners[2].Place.y};
  }
  static constexpr int triangles[] = {0, 1, 2, 0, 2, 3};
  // ColourOf has greyed only the tint. The pixels need it as well, since a grey tint times a
  // coloured pixel is still coloured.
  _target.Fill(corners, triangles, Mood.Grey > 0 ? Greyed(pixels, Mood.Grey) : pixels);
}

void Painter::Write(const TextLayout& text, const Rect& place, const TextStyle& style) {
  for (auto& run : text.Runs) {
    // With 12 visible characters, a run of 6 that starts at 10 shows 2, and later runs show none.
    // A negative limit shows all.
    int seen = style.VisibleCharacters < 0 ? run.Count : std::min(run.Count, style.VisibleCharacters - run.First);
    if (seen <= 0) continue;
    vec2 left(place.X + run.Place.x, place.Y + run.Place.y);
    // Letters of 12.4 pixels are made with 12, a growth of about -0.032, so a run whose middle is
    // 100 units right of Held moves 3.2 to the left.
    left.x += (run.Place.x + run.Width / 2 - run.Held) * Growth(run.Size * ScaleAt(vec3(left, 0)));
    float side = run.Size * 1.1f;  // the size of a picture among letters
    if (run.IsGlyph && run.Sprite.empty()) {
      ShowGlyph(run.Text, vec3(left.x + run.Width / 2, left.y, 0), side, Faded({}, style.Colour.A));
    } else if (run.IsGlyph) {
      if (auto sprite = Assets::Get<Picture>(run.Sprite))
        Show(sprite, {left.x + (run.Width - side) / 2, left.y - side / 2, side, side},
             {.Tint = Faded(run.Color.value_or(Rgba()), style.Colour.A)});
    } else {
      WriteRun(run, left, seen, style);
    }
  }
}

void Painter::WriteRun(const TextLayout::Run& run, vec2 left, int seen, const TextStyle& style) {
  float scale = ScaleAt(vec3(left, 0));
  int size = static_cast<int>(std::lround(run.Size * scale));
  if (size < 2) return;
  float part = 1;  // how much of a line that is still being written is visible
  if (seen < run.Count)
    part = Fonts::WidthOf(Utf8(CodePoints(run.Text).substr(0, seen)), run.IsBold) * run.Size / run.Width;
  // Takes the letters of the whole run and crops them to the visible share, so they keep their
  // place while more of them appear.
  auto show = [&](int rim, float lower, const Rgba& tint) {
    auto letters = Fonts::Letters(run.Text, size, run.IsBold, rim);
    if (!letters) return;
    // Dividing by the scale gives one target pixel per pixel of the letters, which lets ShowPixels
    // keep them sharp.
    auto extent = vec2(letters.Width(), letters.Height()) / scale;
    vec3 middle(left.x + run.Width / 2 - extent.x * (1 - part) / 2, left.y - lower, 0);
    ShowPixels(letters, middle, {extent.x * part, extent.y}, tint, {0, part});
  };
  if (style.Outline.A > 0) {
    int rim = std::max(1, static_cast<int>(std::lround(run.Size * scale * Fonts::Rim)));
    auto outline = Faded(style.Outline, style.Colour.A);
    // The second outline lies half a rim lower and makes the edge heavier underneath. The letters
    // must come last, to cover both.
    show(rim, 0, outline);
    show(rim, static_cast<float>(rim) / scale / 2, outline);
  }
  show(0, 0, run.Color ? Faded(*run.Color, style.Colour.A) : style.Colour);
}

void Painter::Fill(Rect place, float radius, const Rgba& top, const Rgba& bottom, float softness) {
  if (place.Width <= 0 || place.Height <= 0) return;
  float pixel = 1 / std::max(ScaleAt(vec3(MiddleOf(place), 0)), 1e-4f);
  // Half of the fade lies inside the edge and half outside: with a radius of 10 and one pixel per
  // unit, full colour ends at 9.5 and alpha reaches 0 at 10.5.
  float fade = std::max(softness, pixel) / 2;
  radius = std::clamp(radius, 0.f, std::min(place.Width, place.Height) / 2);
  auto& outline = RoundOutline::WithSteps(StepsOfCorner(radius / pixel));
  bool isEven = top == bottom;
  auto even = ColourOf(top);
  std::array<PaintCorner, RoundOutline::MostCorners> corners;
  size_t count = 0;
  for (auto& [corner, outwards] : outline.Points) {
    vec2 centre = vec2(place.X, place.Y) + radius + corner * (vec2(place.Width, place.Height) - 2 * radius);
    for (bool isFaded : {false, true}) {
      auto at = centre + outwards * (isFaded ? radius + fade : std::max(0.f, radius - fade));
      auto colour = isEven ? even : ColourOf(Mixed(bottom, top, std::clamp((at.y - place.Y) / place.Height, 0.f, 1.f)));
      if (isFaded) colour.A = 0;
      corners[count++] = {ToTarget(vec3(at, 0)), colour};
    }
  }
  _target.Fill({corners.data(), count}, outline.Triangles);
}

void Painter::FillSpot(const Rect& place, const Rgba& colour) {
  constexpr int around = 48;
  std::vector<PaintCorner> corners;
  std::vector<int> triangles;
  auto middle = MiddleOf(place);
  // Joins each ring to the one before. All corners of ring 0 lie in the middle, so half the
  // triangles of ring 1 have no area, which spares a special case for the centre.
  for (int ring = 0; ring < 4; ring++)
    for (int i = 0; i < around; i++) {
      float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / around;
      auto at = middle + vec2(std::cos(angle) * place.Width, std::sin(angle) * place.Height) / 2.f * SpotRings[ring];
      corners.push_back({ToTarget(vec3(at, 0)), ColourOf(Faded(colour, SpotAlphas[ring]))});
      if (ring == 0) continue;
      int next = (i + 1) % around, row = ring * around;
      triangles.insert(triangles.end(),
                       {row + i, row + next, row - around + i, row + next, row - around + next, row - around + i});
    }
  _target.Fill(corners, triangles);
}

}  // namespace engine
