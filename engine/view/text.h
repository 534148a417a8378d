#pragma once

namespace engine {

// A stretch of a rich text in one style.
struct RichPiece {
  std::string Text;    // with line breaks
  std::string Sprite;  // a picture in place of a character
  std::optional<Rgba> Color;
  float Scale = 1;             // of the font size, when it is told in percent
  float Size = 0;              // in units, when it is told so
  std::optional<float> Align;  // 0 left to 1 right
  bool IsBold = false;
};

// Reads <b>, <size=80%>, <color=red>, <align="center">, <sprite="Coin">, <br>. Other tags stay text.
namespace RichText {
std::vector<RichPiece> Read(const std::string& text);
int Length(const std::string& text);            // code points outside tags
std::string Plain(const std::string& foreign);  // the same text without any tags that work
}  // namespace RichText

// A text that has found its lines and its size.
struct TextLayout {
  struct Run {  // on one line, in one style
    std::string Text, Sprite;
    vec2 Place{0};  // its left end, in the middle of the line; from the lower left corner of the area
    float Width = 0, Size = 0;
    float Held = 0;  // where its line is aligned: larger letters grow away from there
    std::optional<Rgba> Color;
    bool IsBold = false, IsGlyph = false;
    int First = 0, Count = 0;  // code points
  };
  struct Wish {
    std::string RichText;
    float FontSize = 0;
    vec2 Area{0};   // without a width or a height it does not bound the text there
    vec2 Align{0};  // 0 is left and below
    bool operator==(const Wish&) const = default;
  };

  explicit TextLayout(const Wish& wish);
  Wish Wanted;
  std::vector<Run> Runs;
  vec2 Extent{0};  // that it takes
  float FontSize = 0;
};

// UTF-8
std::u32string CodePoints(const std::string& text);
std::string Utf8(std::u32string_view text);

}  // namespace engine
