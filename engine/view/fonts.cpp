#include "engine/view/fonts.h"

#include <SDL_ttf.h>

#include "engine/device/pixels.h"
#include "engine/view/recent.h"
#include "engine/view/text.h"

namespace engine::Fonts {
namespace {

constexpr auto s_folder = "/usr/share/fonts/truetype/noto/";
constexpr int s_glyphSize = 109;     // the only one that the colour emoji font has
constexpr int s_measuringSize = 64;  // widths of other sizes follow from it

struct CloseFont {
  void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
using Font = std::unique_ptr<TTF_Font, CloseFont>;

Font Open(const char* file, int size) {
  static bool isReady = TTF_Init() == 0;
  Font font(isReady ? TTF_OpenFont((std::string(s_folder) + file).c_str(), size) : nullptr);
  if (!font) throw std::runtime_error(fmt::format("cannot open the font {}: {}", file, TTF_GetError()));
  TTF_SetFontHinting(font.get(), TTF_HINTING_LIGHT_SUBPIXEL);
  return font;
}

// Fonts stay open for as long as the program runs.
TTF_Font* TextFont(int size, bool isBold) {
  static Recent<int, Font> fonts(64);
  auto font = fonts.Get(size, [&] { return Open("NotoSans-Bold.ttf", size); }).get();
  int style = isBold ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL;  // the common weight is bold already
  if (TTF_GetFontStyle(font) != style) TTF_SetFontStyle(font, style);
  return font;
}

TTF_Font* GlyphFont() {
  static auto font = Open("NotoColorEmoji.ttf", s_glyphSize);
  return font.get();
}

Picture ToPicture(SDL_Surface* rendered) {
  if (!rendered) return {};
  auto surface = SDL_ConvertSurfaceFormat(rendered, SDL_PIXELFORMAT_RGBA32, 0);
  SDL_FreeSurface(rendered);
  std::string pixels;
  for (int y = surface->h - 1; y >= 0; y--)
    pixels.append(static_cast<const char*>(surface->pixels) + y * surface->pitch, surface->w * 4);
  Picture picture(surface->w, surface->h, std::move(pixels));
  SDL_FreeSurface(surface);
  return picture;
}

Picture VisiblePart(const Picture& picture) {
  auto& pixels = picture.Data()->Pixels;
  int width = picture.Width(), left = width, right = 0, bottom = picture.Height(), top = 0;
  for (int i = 0; i < width * picture.Height(); i++) {
    if (static_cast<uint8_t>(pixels[i * 4 + 3]) <= 20) continue;
    left = std::min(left, i % width);
    right = std::max(right, i % width + 1);
    bottom = std::min(bottom, i / width);
    top = std::max(top, i / width + 1);
  }
  if (left >= right) return {};
  int side = std::max(right - left, top - bottom);
  std::string square(size_t(side) * side * 4, '\0');
  int x = (side - right + left) / 2, y = (side - top + bottom) / 2;
  for (int row = bottom; row < top; row++)
    std::memcpy(&square[(size_t(y + row - bottom) * side + x) * 4], &pixels[(size_t(row) * width + left) * 4],
                size_t(right - left) * 4);
  return Picture(side, side, std::move(square));
}

const Picture& WholeGlyph(const std::string& glyph) {
  static std::unordered_map<std::string, Picture> glyphs;
  auto [known, isNew] = glyphs.try_emplace(glyph);
  if (isNew) {
    auto picture = ToPicture(TTF_RenderUTF8_Blended(GlyphFont(), glyph.c_str(), {255, 255, 255, 255}));
    if (picture) known->second = VisiblePart(picture);
    if (!known->second) Log::Warning("[Fonts] There is no glyph '{}'", glyph);
  }
  return known->second;
}

}  // namespace

float WidthOf(const std::string& text, bool isBold) {
  static Recent<std::string, float> widths(4096);
  return widths.Get(isBold ? text + '\1' : text, [&] {
    int width = 0, height = 0;
    TTF_SizeUTF8(TextFont(s_measuringSize, isBold), text.c_str(), &width, &height);
    return static_cast<float>(width) / s_measuringSize;
  });
}

bool IsGlyph(char32_t character) {
  return character > 0xFF && !TTF_GlyphIsProvided32(TextFont(s_measuringSize, false), character) &&
         TTF_GlyphIsProvided32(GlyphFont(), character);
}

Picture Letters(const std::string& text, int size, bool isBold, int rim) {
  static Recent<std::string, Picture> pictures(1024);
  return pictures.Get(fmt::format("{}\1{}\1{}\1{}", size, isBold, rim, text), [&] {
    auto font = TextFont(size, isBold);
    TTF_SetFontOutline(font, rim);
    auto picture = ToPicture(TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}));
    TTF_SetFontOutline(font, 0);
    return picture;
  });
}

Picture Glyph(const std::string& glyph, int size) {
  static Recent<std::string, Picture> pictures(512);
  return pictures.Get(fmt::format("{}\1{}", size, glyph), [&] {
    auto& whole = WholeGlyph(glyph);
    return whole ? whole.Cut({0, 0, float(whole.Width()), float(whole.Height())}, size, size) : whole;
  });
}

}  // namespace engine::Fonts
