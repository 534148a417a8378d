/*
 * Turns tagged text into runs with a place and a size that fit an area. RichReader cuts the text
 * into pieces of one style, Split cuts these into bits that must not be divided, and Fitter wraps
 * the bits into lines and places them. Bits point into the pieces and Fitter refers to the bits,
 * so both vectors must stay alive and unchanged until the layout is done. Positions are counted in
 * code points outside tags throughout, with a sprite as one, so that runs and RichText::Length
 * agree.
 */
#include "engine/view/text.h"

#include <charconv>

#include "engine/view/fonts.h"

namespace engine {
namespace {

constexpr std::string_view Blanks = " \t\r";
constexpr std::string_view Disarmed = "<\u200B";  // a tag that begins like this is plain text

struct Tag {
  std::string Name;                           // in lower case; "/b" ends "b"
  std::map<std::string, std::string> Values;  // the value right after the tag's name is stored under an empty name
};

std::string Lower(std::string text) {
  // The cast matters: std::tolower is undefined for negative values, which the bytes of UTF-8
  // letters can be.
  for (auto& character : text) character = static_cast<char>(std::tolower(static_cast<uint8_t>(character)));
  return text;
}

// Reads names and values, such as: sprite = "Coin" index=0. Blanks and quotes are optional.
Tag ReadTag(std::string_view inside) {
  Tag tag;
  size_t at = 0;
  // The search returns npos when only blanks are left; std::min turns that into the end of the
  // text.
  auto skip = [&] { at = std::min(inside.find_first_not_of(Blanks, at), inside.size()); };
  auto word = [&](std::string_view ends) {
    skip();
    // A quoted word may contain blanks and runs to the next quote of the same kind, or to the end
    // if there is none. An unquoted one stops before any of `ends`.
    if (at < inside.size() && (inside[at] == '"' || inside[at] == '\'')) {
      auto end = std::min(inside.find(inside[at], at + 1), inside.size());
      auto quoted = inside.substr(at + 1, end - at - 1);
      at = std::min(end + 1, inside.size());
      return std::string(quoted);
    }
    auto end = std::min(inside.find_first_of(ends, at), inside.size());
    auto plain = inside.substr(at, end - at);
    at = end;
    return std::string(plain);
  };
  // A name without "=" gets no value. For size=80% the value is stored under the empty name; for
  // sprite name="Coin" it is stored under "name". An empty name ends the loop.
  for (std::string name = tag.Name = Lower(word(" \t\r=")); !name.empty(); name = Lower(word(" \t\r="))) {
    skip();
    if (at == inside.size() || inside[at] != '=') continue;
    at++;
    tag.Values[name == tag.Name ? "" : name] = word(Blanks);
  }
  return tag;
}

std::optional<Rgba> ReadColour(const std::string& text) {
  static const std::map<std::string, Rgba> common{
      {"red", {0.85f, 0.25f, 0.3f}},    {"green", {0.2f, 0.6f, 0.35f}}, {"blue", {0.25f, 0.45f, 0.8f}},
      {"yellow", {1, 0.77f, 0.27f}},    {"white", {1, 1, 1}},           {"black", {0.17f, 0.15f, 0.27f}},
      {"orange", {0.96f, 0.48f, 0.24f}}};
  // Codes come first, then the common names in any case. Other text yields no colour.
  if (auto colour = Rgba::Parse(text)) return colour;
  auto known = common.find(Lower(text));
  return known == common.end() ? std::nullopt : std::optional(known->second);
}

float ReadSize(const std::string& text) {
  float size = 0;
  // Reading stops at the first character that is not part of the number, so "80%" gives 80.
  // Without a number, size stays 0.
  std::from_chars(text.data(), text.data() + text.size(), size);
  return std::max(size, 0.f);
}

// Collects plain text in _text and turns it into a piece whenever the style changes. Reading moves
// the pieces out, so a reader is good for one text.
class RichReader {
 public:
  std::vector<RichPiece> Read(const std::string& text) {
    for (size_t at = 0; at < text.size();) {
      auto open = text.find('<', at);
      _text.append(text, at, std::min(open, text.size()) - at);
      if (open == std::string::npos) break;
      at = open + 1;
      // Undoes what RichText::Plain does: the "<" is kept and the invisible character behind it is
      // dropped.
      if (text.compare(open, Disarmed.size(), Disarmed) == 0) {
        _text += '<';
        at = open + Disarmed.size();
        continue;
      }
      // If the tag is not taken, only the "<" becomes text and reading goes on right behind it. So
      // "1<2 <b>x</b>" keeps its first "<" and still finds the bold tag.
      auto close = text.find('>', at);
      if (close != std::string::npos && Take(ReadTag(std::string_view(text).substr(at, close - at))))
        at = close + 1;
      else
        _text += '<';
    }
    Finish();
    return std::move(_pieces);
  }

 private:
  // Returns false if the tag is to remain text. Finish has to run before the styles change,
  // because the text collected so far belongs to the old style.
  bool Take(const Tag& tag) {
    auto& values = tag.Values;
    auto value = values.contains("") ? values.at("") : "";
    if (tag.Name == "br") {
      _text += '\n';
    } else if (tag.Name == "sprite") {
      Finish();
      auto sprite = _styles.back().second;
      sprite.Sprite = value.empty() && values.contains("name") ? values.at("name") : value;
      // A sprite takes on the size and alignment around it but not the colour; it is tinted only
      // by its own attribute.
      sprite.Color = values.contains("color") ? ReadColour(values.at("color")) : std::nullopt;
      _pieces.push_back(sprite);
    } else if (tag.Name.starts_with('/') && s_styles.contains(tag.Name.substr(1))) {
      Finish();
      End(tag.Name.substr(1));
    } else if (s_styles.contains(tag.Name)) {
      Finish();
      Begin(tag.Name, value);
    } else {
      return false;
    }
    return true;
  }

  void Begin(const std::string& name, const std::string& value) {
    auto style = _styles.back().second;
    if (name == "b") style.IsBold = true;
    if (name == "color") style.Color = ReadColour(value);
    if (name == "size" && value.ends_with('%')) {
      // A percentage replaces the outer one instead of multiplying it: 50% inside 80% is 50%. Size
      // is cleared because SizeOf prefers it to Scale.
      style.Scale = ReadSize(value) / 100;
      style.Size = 0;
    }
    if (name == "size" && !value.ends_with('%')) style.Size = ReadSize(value);
    // Anything but left and right is centred.
    if (name == "align") style.Align = Lower(value) == "left" ? 0 : Lower(value) == "right" ? 1 : 0.5f;
    _styles.emplace_back(name, style);
  }

  // Tags may overlap: those that began after this one stay open.
  void End(const std::string& name) {
    // Searches from the back, so the innermost tag of this name ends.
    auto begun = std::find_if(_styles.rbegin(), _styles.rend(), [&](auto& style) { return style.first == name; });
    // An end without a beginning changes nothing, yet the tag still vanishes from the text.
    if (begun == _styles.rend()) return;
    // base() points one past the element found. There is always an entry before it, since the
    // first one has an empty name that no tag can end.
    auto place = begun.base() - 1;
    auto& before = (place - 1)->second;
    // Later styles were copied while this tag was open, so they get back the value from before it.
    // In <b>a<color=red>b</b>c, the c is red but no longer bold.
    for (auto later = place + 1; later != _styles.end(); later++) {
      auto& style = later->second;
      if (name == "b") style.IsBold = before.IsBold;
      if (name == "color") style.Color = before.Color;
      if (name == "size") {
        style.Scale = before.Scale;
        style.Size = before.Size;
      }
      if (name == "align") style.Align = before.Align;
    }
    _styles.erase(place);
  }

  void Finish() {
    // Adjacent tags leave no empty pieces behind.
    if (_text.empty()) return;
    auto piece = _styles.back().second;
    piece.Text = std::exchange(_text, "");
    _pieces.push_back(std::move(piece));
  }

  // The tags that have an end. Begin and End must both handle each name listed here.
  static inline const std::set<std::string> s_styles{"b", "color", "size", "align"};
  // The open tags, each with the whole style inside it.
  std::vector<std::pair<std::string, RichPiece>> _styles{{"", {}}};
  std::vector<RichPiece> _pieces;
  std::string _text;
};

// A piece of text in one style that is never split: a word, a glyph, a blank or a line break.
struct Bit {
  std::string Text, Sprite;
  const RichPiece* Style = nullptr;
  // Being independent of the font size, it is measured once and still serves each attempt of
  // Fitter::Shrink.
  float Width = 0;  // in font sizes
  int Count = 0;
  bool IsBlank = false, IsBreak = false, IsGlyph = false;
};

// A glyph may consist of several characters.
bool ContinuesGlyph(char32_t before, char32_t character) {
  // U+200D ties together what is on both sides of it, so it is looked for in both places. The
  // others only attach to the character before them.
  return before == 0x200D || character == 0x200D || character == 0xFE0F ||
         (character >= 0x1F3FB && character <= 0x1F3FF);
}

// "4 %", "a mouse 3×", "3× Mäuse" and an icon with its word belong together, so no line breaks at the blank inside.
bool JoinsAtBlank(char32_t before, bool isBehindGlyph, std::u32string_view rest) {
  if (before == U'×') return true;
  if (rest.empty()) return false;
  // Without the limit, substr would throw when only digits are left.
  auto digits = std::min(rest.find_first_not_of(U"0123456789"), rest.size());
  auto unit = rest.substr(digits);
  // In "a mouse 3×" the number belongs to the word before it, so the blank joins. In "3× Mäuse" it
  // belongs to the word after it, so a line may break before the 3.
  bool isMeasure = digits == 0 ? unit.starts_with(U'%') : unit.starts_with(U'×') && !unit.starts_with(U"× ");
  return isMeasure || (isBehindGlyph && !Fonts::IsGlyph(rest[0]));
}

std::vector<Bit> Split(const std::vector<RichPiece>& pieces) {
  std::vector<Bit> bits;
  for (auto& piece : pieces) {
    if (!piece.Sprite.empty()) {
      bits.push_back(
          {.Sprite = piece.Sprite, .Style = &piece, .Width = Fonts::LineHeight, .Count = 1, .IsGlyph = true});
      continue;
    }
    // Bits from here on belong to this piece. A new piece starts a new bit even in the middle of a
    // word, and Fitter::Wrap puts such words together again.
    auto first = bits.size();
    char32_t before = 0;
    const auto text = CodePoints(piece.Text);
    std::u32string_view rest = text;
    for (char32_t character : text) {
      rest.remove_prefix(1);
      bool isBehindGlyph = !bits.empty() && bits.back().IsGlyph;
      // A blank that joins does not count as blank, so it becomes part of a word and offers no
      // place to break.
      bool isBlank = (character == ' ' || character == '\t') && !JoinsAtBlank(before, isBehindGlyph, rest);
      bool isBreak = character == '\n';
      bool isGlyph = Fonts::IsGlyph(character);
      bool isNew = bits.size() == first || isBreak || bits.back().IsBreak || isBlank != bits.back().IsBlank ||
                   isGlyph != bits.back().IsGlyph || isGlyph;
      // Overrules the line above, so that a glyph made of several characters stays one bit. It
      // never reaches back into the piece before.
      if (before && ContinuesGlyph(before, character) && bits.size() > first) isNew = false;
      if (isNew) bits.push_back({.Style = &piece, .IsBlank = isBlank, .IsBreak = isBreak, .IsGlyph = isGlyph});
      bits.back().Text += Utf8({&character, 1});
      bits.back().Count++;
      before = character;
    }
    // Widths are measured only now, when each bit has its whole text.
    for (auto bit = bits.begin() + first; bit != bits.end(); bit++)
      bit->Width = bit->IsGlyph ? Fonts::LineHeight : bit->IsBreak ? 0 : Fonts::WidthOf(bit->Text, piece.IsBold);
  }
  return bits;
}

class Fitter {
 public:
  Fitter(const std::vector<Bit>& bits, float fontSize, vec2 area)
      : _bits(bits), _wanted(fontSize), _area(area), _size(fontSize) {}

  // Shrinks the text unit by unit until it fits.
  void Shrink() {
    constexpr float least = 12;
    // Each size needs a new wrap, as smaller letters also change where lines break. The loop ends
    // at the first size of 12 or less even if the text still does not fit.
    for (;; _size -= 1) {
      Wrap();
      bool isNarrow = _area.x <= 0 || _extent.x <= _area.x + 1;
      bool isLow = _area.y <= 0 || _extent.y <= _area.y + _size * 0.3f;  // lines have air above and below
      if ((isNarrow && isLow) || _size <= least) return;
    }
  }

  void Place(vec2 align, TextLayout& layout) const {
    layout.Extent = _extent;
    layout.FontSize = _size;
    auto room = vec2(_area.x > 0 ? _area.x : _extent.x, _area.y > 0 ? _area.y : _extent.y);
    // Heights count upwards, so lines are laid from the top down. With a room of 100 and a text of
    // 40, top is 40 for align.y = 0, 70 for 0.5 and 100 for 1.
    float top = room.y - (room.y - _extent.y) * (1 - align.y);
    int count = 0;
    for (auto& line : _lines) {
      // The first bit of a line decides its alignment, even if later ones ask for another.
      auto own = line.First < line.End ? _bits[line.First].Style->Align : std::nullopt;
      vec2 place((room.x - line.Width) * own.value_or(align.x), top - line.Height / 2);
      // In a room of 200, a centred line of 100 starts at 50 and is held at 100, its middle.
      float held = place.x + line.Width * own.value_or(align.x);
      auto firstRun = layout.Runs.size();
      for (int i = line.First; i < line.End; i++) {
        auto& bit = _bits[i];
        // line.Height / Fonts::LineHeight is the largest size on the line, so the largest piece is
        // not shifted and smaller ones move in proportion to the difference.
        float size = SizeOf(bit), width = bit.Width * size;
        auto middle =
            // All pieces share one baseline.
            place + vec2(0, Fonts::Baseline * (size - line.Height / Fonts::LineHeight));
        // Breaks and blanks at the end are not drawn, but they still count below, so that First
        // stays a position in the whole text.
        if (!bit.IsBreak && i < line.Seen) Add(layout, bit, middle, size, width, count);
        place.x += width;
        count += bit.Count;
      }
      for (auto run = firstRun; run < layout.Runs.size(); run++) layout.Runs[run].Held = held;
      top -= line.Height;
    }
  }

 private:
  struct Line {
    int First = 0, End = 0, Seen = 0;  // indexes of bits; Seen stops before the blanks at the end
    float Width = 0, Height = 0;
  };

  float SizeOf(const Bit& bit) const {
    // Sizes in units shrink along with the rest: 30 in a text wanted at 40 becomes 15 when that
    // shrinks to 20.
    return bit.Style->Size > 0 ? bit.Style->Size * _size / _wanted : _size * bit.Style->Scale;
  }

  void Wrap() {
    _lines.clear();
    _extent = vec2(0);
    int count = static_cast<int>(_bits.size());
    // Fills each line with as many words as fit. Each round takes at least one bit, so the loop
    // ends.
    for (int first = 0; first < count;) {
      Line line{.First = first, .Seen = first};
      float width = 0;
      int end = first;
      while (end < count && !_bits[end].IsBreak) {
        int next = end;  // after the word, which may have several styles
        float wider = width;
        // Gathers bits up to the next blank or break, so a word in several styles moves as a
        // whole. A blank is taken alone.
        do wider += _bits[next].Width * SizeOf(_bits[next]);
        while (++next < count && !_bits[next].IsBlank && !_bits[next].IsBreak && !_bits[next - 1].IsBlank);
        bool isBlank = _bits[end].IsBlank;
        // The first word of a line stays even if it is too wide. The extent then exceeds the area,
        // which makes Shrink try a smaller size.
        if (!isBlank && _area.x > 0 && wider > _area.x && line.Seen > first) break;
        width = wider;
        end = next;
        // Blanks are taken into the line but count towards its width only once a word follows.
        // Thus blanks at the end do not disturb the alignment.
        if (!isBlank) {
          line.Width = width;
          line.Seen = end;
        }
      }
      // A break belongs to the line it ends, so an empty line still gets a height from it.
      if (end < count && _bits[end].IsBreak) end++;
      line.End = end;
      float size = 0;
      for (int i = first; i < end; i++) size = std::max(size, SizeOf(_bits[i]));
      line.Height = size * Fonts::LineHeight;
      _extent = vec2(std::max(_extent.x, line.Width), _extent.y + line.Height);
      _lines.push_back(line);
      first = end;
    }
  }

  static void Add(TextLayout& layout, const Bit& bit, vec2 place, float size, float width, int count) {
    auto last = layout.Runs.empty() ? nullptr : &layout.Runs.back();
    // Joins bits that look alike and follow each other without a gap in the count. Glyphs keep a
    // run of their own.
    bool continues = last && !bit.IsGlyph && !last->IsGlyph && last->First + last->Count == count &&
                     last->Place.y == place.y && last->Size == size && last->Color == bit.Style->Color &&
                     last->IsBold == bit.Style->IsBold;
    if (!continues)
      last = &layout.Runs.emplace_back(TextLayout::Run{.Sprite = bit.Sprite,
                                                       .Place = place,
                                                       .Size = size,
                                                       .Color = bit.Style->Color,
                                                       .IsBold = bit.Style->IsBold,
                                                       .IsGlyph = bit.IsGlyph,
                                                       .First = count});
    last->Text += bit.Text;
    last->Width += width;
    last->Count += bit.Count;
  }

  const std::vector<Bit>& _bits;
  float _wanted;
  vec2 _area;
  float _size;
  std::vector<Line> _lines;
  vec2 _extent{0};
};

}  // namespace

std::vector<RichPiece> RichText::Read(const std::string& text) { return RichReader().Read(text); }

int RichText::Length(const std::string& text) {
  size_t length = 0;
  for (auto& piece : Read(text)) length += piece.Sprite.empty() ? CodePoints(piece.Text).size() : 1;
  return static_cast<int>(length);
}

std::string RichText::Plain(const std::string& foreign) {
  std::string plain;
  // Going byte by byte is fine: in UTF-8, no byte of a longer character equals "<".
  for (char character : foreign)
    if (character == '<')
      plain += Disarmed;
    else
      plain += character;
  return plain;
}

TextLayout::TextLayout(const Wish& wish) : Wanted(wish) {
  auto pieces = RichText::Read(wish.RichText);
  auto bits = Split(pieces);
  Fitter fitter(bits, wish.FontSize, wish.Area);
  fitter.Shrink();
  fitter.Place(wish.Align, *this);
}

std::u32string CodePoints(const std::string& text) {
  std::u32string points;
  for (size_t at = 0; at < text.size();) {
    auto first = static_cast<uint8_t>(text[at++]);
    // The first byte tells how many more follow.
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    char32_t point = more ? first & (0x3F >> more) : first;
    // For "é", the bytes C3 A9 give 3 << 6 | 0x29 = 0xE9. A byte that does not continue the
    // character is left for the next round.
    for (; more > 0 && at < text.size() && (text[at] & 0xC0) == 0x80; more--) point = point << 6 | (text[at++] & 0x3F);
    // Characters that are cut short and stray continuing bytes become the replacement character.
    points += more == 0 && (first < 0x80 || first >= 0xC0) ? point : U'\uFFFD';
  }
  return points;
}

std::string Utf8(std::u32string_view text) {
  std::string bytes;
  for (char32_t point : text) {
    if (point < 0x80) {
      bytes += static_cast<char>(point);
      continue;
    }
    int more = point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
    // The shifted mask sets one leading bit per byte of the character: C0 for two bytes, E0 for
    // three, F0 for four.
    bytes += static_cast<char>((0xFF00 >> (more + 1) & 0xFF) | point >> 6 * more);
    while (more-- > 0) bytes += static_cast<char>(0x80 | (point >> 6 * more & 0x3F));
  }
  return bytes;
}

}  // namespace engine
