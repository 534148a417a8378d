#pragma once

#include "engine/view/paint_target.h"
#include "engine/view/text.h"

namespace engine {

// Changes that apply to everything an object shows.
struct PaintMood {
  Rgba Tint;       // the light and the alpha of the groups around it
  float Grey = 0;  // 1 removes all colour
};

// Paints flat things in the units of their object. Outside a canvas there are 100 units to the metre.
class Painter {
 public:
  static constexpr float UnitsPerMetre = 100;
  Painter(PaintTarget& target, const glm::mat4& toTarget, const Rect& area)
      : Area(area), _target(target), _toTarget(toTarget) {}

  Rect Area;  // the area that the object fills
  PaintMood Mood;

  struct PictureStyle {
    Rgba Tint;
    float Fill = 1;                  // of the width, from the left
    std::optional<Rgba> GradientTo;  // from the top to the bottom
  };
  void Show(const Picture& picture, const Rect& place, const PictureStyle& style);

  struct TextStyle {
    Rgba Colour, Outline{0, 0, 0, 0};
    int VisibleCharacters = -1;
  };
  void Write(const TextLayout& text, const Rect& place, const TextStyle& style);

  // A shape with round corners; its rim fades over `softness` units, at least over a pixel.
  void Fill(Rect place, float radius, const Rgba& top, const Rgba& bottom, float softness = 0);
  void FillSpot(const Rect& place, const Rgba& colour);
  // A picture that always faces the viewer.
  void ShowPiece(const Picture& picture, vec3 middle, float size, const Rgba& tint);

 private:
  vec2 ToTarget(vec3 place) const;
  float ScaleAt(vec3 place) const;  // pixels per unit
  PaintColour ColourOf(const Rgba& colour) const;
  void ShowPixels(const Picture& pixels, vec3 middle, vec2 size, const Rgba& tint, vec2 part = {0, 1});
  void ShowSprite(const SpriteData& sprite, const Rect& place, const PictureStyle& style);
  void ShowShape(const SpriteData& sprite, Rect place, const PictureStyle& style);
  void WriteRun(const TextLayout::Run& run, vec2 left, int seen, const TextStyle& style);
  void ShowGlyph(const std::string& glyph, vec3 middle, float size, const Rgba& tint);

  PaintTarget& _target;
  glm::mat4 _toTarget;
};

}  // namespace engine
