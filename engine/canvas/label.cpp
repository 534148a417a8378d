/*
 * Measures and paints text through LayOut, which keeps just the latest layout and computes it anew
 * when the text, font size, area or alignment differs.
 */
#include "engine/view/painter.h"
#include "engine/view/text.h"

namespace engine {

FIELDS(Label, Text, Term, Parameters, FontSize, Align, Outline, VisibleCharacters)

std::string Label::Shown() const {
  if (Term.empty()) return Text;
  auto text = Localization::Text(Term);
  // A term without a translation is shown as it stands.
  return text.empty() ? Term : Localization::Fill(text, Parameters.Get());
}

int Label::Length() const { return RichText::Length(Shown()); }
std::string Label::Plain(const std::string& text) { return RichText::Plain(text); }
vec2 Label::Wanted(float width) const { return LayOut({width, 0}).Extent; }

const TextLayout& Label::LayOut(vec2 area) const {
  TextLayout::Wish wish{Shown(), FontSize, area, Align};
  if (!_layout || _layout->Wanted != wish) _layout = std::make_shared<TextLayout>(wish);
  return *_layout;
}

Rect Label::Bounds() const {
  if (auto area = Visual::Bounds(); Object().Get<Panel>()) return area;
  auto extent = LayOut(vec2(0)).Extent;
  // Without a panel the text lies around the object's origin: 200 wide with Align.x 0.5, it runs
  // from -100 to 100.
  return {-extent.x * Align.x, -extent.y * Align.y, extent.x, extent.y};
}

void Label::Paint(Painter& painter) {
  auto& area = painter.Area;
  auto& layout = LayOut(Object().Get<Panel>() ? vec2(area.Width, area.Height) : vec2(0));
  painter.Write(layout, area, {.Colour = Tint(), .Outline = Outline, .VisibleCharacters = VisibleCharacters});
}

}  // namespace engine
