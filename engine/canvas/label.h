#pragma once

namespace engine {

struct TextLayout;

// Rich text that wraps and shrinks to fit.
struct Label : Visual {
  Label() { Color = {0.29f, 0.17f, 0.16f}; }  // Coffee

  std::string Text, Term;  // a term follows the language
  Dictionary Parameters;   // of the term
  float FontSize = 40;
  vec2 Align{.5f};
  Rgba Outline{0, 0, 0, 0};
  int VisibleCharacters = -1;  // all

  int Length() const;                                 // code points outside tags
  static std::string Plain(const std::string& text);  // disarms the tags in texts written by other people
  std::string Shown() const;                          // the text, or that of the term with its parameters
  vec2 Wanted(float width) const;                     // the size that the text takes at this width

  void Paint(Painter& painter) override;
  Rect Bounds() const override;

 private:
  const TextLayout& LayOut(vec2 area) const;  // recomputed only when something has changed
  mutable std::shared_ptr<const TextLayout> _layout;
};

}  // namespace engine
