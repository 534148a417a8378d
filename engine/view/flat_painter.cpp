/*
 * Paints a canvas in one pass over its flat list of elements, in which parents come before their
 * children. Each element starts from its parent's matrix, alpha and clip, kept in places, and adds
 * its own. Paint then gives each visual a Painter with the current mood. The target's clip and the
 * mood are put back at the end.
 */
#include "engine/view/flat_painter.h"

namespace engine {
namespace {

Rect OnTarget(const Rect& area, const glm::mat4& toTarget) {
  vec2 low(std::numeric_limits<float>::max()), high(-low);
  for (vec2 corner : {vec2(0, 0), vec2(1, 0), vec2(1, 1), vec2(0, 1)}) {
    auto at = toTarget * vec4(area.X + area.Width * corner.x, area.Y + area.Height * corner.y, 0, 1);
    low = glm::min(low, vec2(at) / at.w);
    // Dividing by w brings corners under a perspective matrix to their real place on the target.
    high = glm::max(high, vec2(at) / at.w);
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Whether any part of an element may be visible in the clipped area of a list. A shadow or a long word can reach beyond
// its panel.
bool IsNear(const Rect& element, const Rect& clip) {
  // For a clip of 300 by 200, elements up to 30 outside it still count as near.
  float reach = std::max(clip.Width, clip.Height) / 10;
  return element.X < clip.X + clip.Width + reach && element.X + element.Width > clip.X - reach &&
         element.Y < clip.Y + clip.Height + reach && element.Y + element.Height > clip.Y - reach;
}

}  // namespace

void FlatPainter::PaintCanvas(Canvas& canvas, const glm::mat4& toTarget) {
  struct Place {
    glm::mat4 ToTarget;
    float Alpha;
    Rect Clip;  // of the elements inside it
  };
  auto& elements = canvas.Elements();
  std::vector<Place> places(elements.size());
  const Rect whole{0, 0, _target.Size().x, _target.Size().y};
  Rect clip = whole;
  auto mood = _mood;
  for (size_t i = 0; i < elements.size();) {
    auto& element = elements[i];
    auto around = i == 0 ? Place{toTarget, 1, whole} : places[element.Parent];
    auto& place = places[i] = around;
    if (i > 0) place.ToTarget = around.ToTarget * element.Object->LocalMatrix();
    // Groups multiply: 0.5 inside 0.5 paints at 0.25.
    if (element.Group) place.Alpha *= element.Group->Alpha;
    auto area = element.Panel->Area();
    if (place.Alpha <= 0 || around.Clip.Width <= 0 || around.Clip.Height <= 0) {
      // End is the index after everything below this element, so the whole branch is skipped.
      i = element.End;
      continue;
    }
    if (!element.Visuals.empty() && (around.Clip == whole || IsNear(OnTarget(area, place.ToTarget), around.Clip))) {
      // The target is only told when the clip differs from that of the element painted before.
      if (std::exchange(clip, around.Clip) != around.Clip) _target.Clip(clip);
      _mood.Tint.A = mood.Tint.A * place.Alpha;
      for (auto visual : element.Visuals) Paint(*visual, area, place.ToTarget);
    }
    // This comes after the element's own visuals, so a scroll area clips its children but not
    // itself.
    if (element.Scroll) place.Clip = Overlap(place.Clip, OnTarget(area, place.ToTarget));
    i++;
  }
  if (clip != whole) _target.Clip(whole);
  _mood = mood;
}

void FlatPainter::Paint(Visual& visual, const Rect& area, const glm::mat4& toTarget) {
  Painter painter(_target, toTarget, area);
  painter.Mood = _mood;
  painter.Mood.Grey = visual.Value("_Grayscale");
  visual.Paint(painter);
}

}  // namespace engine
