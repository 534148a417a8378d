#pragma once

namespace engine {

// A part of a rich text that is in one style.
struct RichPiece {
  std::string Text;    // with line breaks
  std::string Sprite;  // a picture in place of a character
  std::optional<Rgba> Color;
  float Scale = 1;             // relative to the font size, when given in percent
  float Size = 0;              // in units, when given in units
  std::optional<float> Align;  // 0 left to 1 right
  bool IsBold = false;
};

// Reads <b>, <size=80%>, <color=red>, <align="center">, <sprite="Coin"> and <br>. Other tags remain text.
namespace RichText {
std::vector<RichPiece> Read(const std::string& text);
int Length(const std::string& text);            // code points outside tags
std::string Plain(const std::string& foreign);  // the same text, with its tags disarmed
}  // namespace RichText

// A text broken into lines, with its final size.
struct TextLayout {
  struct Run {  // on one line, in one style
    std::string Text, Sprite;
    vec2 Place{0};  // its left end, in the middle of the line; from the lower left corner of the area
    float Width = 0, Size = 0;
    float Held = 0;  // the point where its line is aligned: larger letters grow away from it
    std::optional<Rgba> Color;
    bool IsBold = false, IsGlyph = false;
    int First = 0, Count = 0;  // code points
  };
  struct Wish {
    std::string RichText;
    float FontSize = 0;
    vec2 Area{0};   // without a width or a height, the text is not limited in that direction
    vec2 Align{0};  // 0 is left and bottom
    bool operator==(const Wish&) const = default;
  };

  explicit TextLayout(const Wish& wish);
  Wish Wanted;
  std::vector<Run> Runs;
  vec2 Extent{0};  // the space that the text takes
  float FontSize = 0;
};

// UTF-8
std::u32string CodePoints(const std::string& text);
std::string Utf8(std::u32string_view text);

}  // namespace engine
