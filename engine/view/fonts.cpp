/*
 * Measures text and turns letters and colour glyphs into pictures by means of SDL_ttf. Measuring,
 * writing and glyphs each have fonts of their own, opened at first use and never closed. Finished
 * pictures are remembered by text and settings. Glyphs pass through two stores: each is rendered
 * once at full size and kept packed, and Glyph scales copies from that. PrepareGlyphs fills the
 * first store ahead of time.
 */
#include "engine/view/fonts.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include "engine/assets/bundle_cache.h"
#include "engine/device/packed_picture.h"
#include "engine/device/pixels.h"
#include "engine/view/recent.h"
#include "engine/view/text.h"

namespace engine::Fonts {
namespace {

const std::string Folder = "/usr/share/fonts/truetype/noto/";
constexpr auto LetterFile = "NotoSans-Bold.ttf";
constexpr int GlyphSize = 109;     // the only one that the colour emoji font has
constexpr int MeasuringSize = 64;  // widths of other sizes follow from it

// Fonts are read in many small, scattered steps. From a file, each would be a system call.
SDL_RWops* MapIntoMemory(const std::string& path) {
  std::error_code missing;
  // A missing file raises no exception here; open then fails too, and Open reports it.
  auto size = std::filesystem::file_size(path, missing);
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return nullptr;
  void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
  // The mapping outlives the descriptor. It is never unmapped, because the font keeps reading from
  // it.
  close(file);
  return bytes == MAP_FAILED ? nullptr : SDL_RWFromConstMem(bytes, static_cast<int>(size));
}

// Fonts stay open for as long as the program runs.
TTF_Font* Open(const char* file, int size, int style = TTF_STYLE_NORMAL) {
  static bool isReady = TTF_Init() == 0;
  auto bytes = MapIntoMemory(Folder + file);
  auto font = isReady && bytes ? TTF_OpenFontRW(bytes, true, size) : nullptr;
  if (!font) throw std::runtime_error(fmt::format("cannot open the font {}{} {}", Folder, file, TTF_GetError()));
  TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);
  TTF_SetFontStyle(font, style);
  return font;
}

// The normal weight is already bold; this one is bolder.
int StyleOf(bool isBold) { return isBold ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL; }

TTF_Font* MeasuringFont(bool isBold) {
  static std::array<TTF_Font*, 2> fonts;
  // Each weight has its own font, so measuring never disturbs the size or rim set for writing.
  if (!fonts[isBold]) fonts[isBold] = Open(LetterFile, MeasuringSize, StyleOf(isBold));
  return fonts[isBold];
}

// One font for all sizes, because opening another takes longer than writing a word.
TTF_Font* WritingFont(int size, bool isBold, int rim) {
  static auto font = Open(LetterFile, MeasuringSize);
  static std::tuple<int, bool, int> setting;
  // Changing a setting makes the font drop its cached glyphs, so the same setting isn't applied
  // twice in a row.
  if (setting == std::tuple(size, isBold, rim)) return font;
  setting = {size, isBold, rim};
  TTF_SetFontOutline(font, rim);
  TTF_SetFontStyle(font, StyleOf(isBold));
  TTF_SetFontSize(font, size);
  return font;
}

TTF_Font* GlyphFont() {
  static auto font = Open("NotoColorEmoji.ttf", GlyphSize);
  return font;
}

// Takes over the surface and frees it. Null, as after a failed rendering, gives an empty picture.
Picture ToPicture(SDL_Surface* rendered) {
  if (!rendered) return {};
  std::string pixels(static_cast<size_t>(rendered->w) * rendered->h * 4, '\0');
  auto to = reinterpret_cast<uint32_t*>(pixels.data());
  // The last row is copied first, so row 0 of a Picture is the bottom one. Rows are found by
  // pitch, as they may be padded.
  for (int y = rendered->h - 1; y >= 0; y--) {  // from 0xAARRGGBB
    auto from = reinterpret_cast<const uint32_t*>(static_cast<const char*>(rendered->pixels) + y * rendered->pitch);
    // Alpha and green stay while red and blue swap: 0x80112233 becomes 0x80332211.
    to = std::transform(from, from + rendered->w, to,
                        [](uint32_t pixel) { return (pixel & 0xFF00FF00) | std::rotl(pixel & 0x00FF00FF, 16); });
  }
  Picture picture(rendered->w, rendered->h, std::move(pixels));
  SDL_FreeSurface(rendered);
  return picture;
}

// Part of the picture, centred among transparent pixels.
Picture Framed(const Picture& picture, ivec2 from, ivec2 part, ivec2 size) {
  std::string pixels(size_t(size.x) * size.y * 4, '\0');
  // The part must fit into size. One of 100 by 60 in a square of 100 starts at (0, 20).
  auto to = (size - part) / 2;
  for (int row = 0; row < part.y; row++)
    std::memcpy(&pixels[(size_t(to.y + row) * size.x + to.x) * 4],
                &picture.Data()->Pixels[(size_t(from.y + row) * picture.Width() + from.x) * 4], size_t(part.x) * 4);
  return Picture(size.x, size.y, std::move(pixels));
}

Picture Scaled(const Picture& picture, int longest) {
  vec2 size(picture.Width(), picture.Height());
  // Keeps the proportions: 200 by 50 with a longest side of 100 gives 100 by 25. Very thin
  // pictures keep at least one pixel.
  auto scaled = glm::max(ivec2(glm::round(size * float(longest) / std::max(size.x, size.y))), ivec2(1));
  return picture.Cut({0, 0, size.x, size.y}, scaled.x, scaled.y);
}

// Cuts off the borders whose alpha is at most 20. right and top lie one past the last visible
// pixel, so the differences are the size. A picture with nothing visible gives an empty one.
Picture VisiblePart(const Picture& picture) {
  auto& pixels = picture.Data()->Pixels;
  int width = picture.Width(), left = width, right = 0, bottom = picture.Height(), top = 0;
  constexpr int faint = 20;
  for (int y = 0; y < picture.Height(); y++) {
    auto isFaint = [&](int x) { return static_cast<uint8_t>(pixels[(y * width + x) * 4 + 3]) <= faint; };
    int first = 0, end = width;
    while (first < end && isFaint(first)) first++;
    while (first < end && isFaint(end - 1)) end--;
    // An empty row must not touch the bounds; its first equals its end, which says nothing about
    // left or right.
    if (first == end) continue;
    left = std::min(left, first);
    right = std::max(right, end);
    bottom = std::min(bottom, y);
    top = y + 1;
  }
  if (left >= right) return {};
  ivec2 part(right - left, top - bottom);
  return Framed(picture, {left, bottom}, part, part);
}

Static<Remembered<400, std::string, Picture>> s_letters;  // more than any window shows
Static<std::unordered_map<std::string, PackedPicture>> s_wholeGlyphs;

Picture ReadGlyph(const std::string& glyph) {
  auto picture = ToPicture(TTF_RenderUTF8_Blended(GlyphFont(), glyph.c_str(), {255, 255, 255, 255}));
  TTF_SetFontHinting(GlyphFont(), TTF_HINTING_LIGHT_SUBPIXEL);  // this makes the font drop its own cached copy
  if (picture) picture = VisiblePart(picture);
  if (!picture) Log::Warning("[Fonts] There is no glyph '{}'", glyph);
  constexpr int longestRow = 256;  // of several glyphs: it takes no more room on the screen than a single one
  return picture && picture.Width() > longestRow ? Scaled(picture, longestRow) : picture;
}

// A glyph that doesn't exist is stored as well, so it is looked up and warned about only once. The
// reference stays valid when more glyphs are added, as an unordered_map doesn't move its elements.
const PackedPicture& WholeGlyph(const std::string& glyph) {
  auto [known, isNew] = s_wholeGlyphs->try_emplace(glyph);
  if (isNew) known->second = PackedPicture(ReadGlyph(glyph));
  return known->second;
}

}  // namespace

float WidthOf(const std::string& text, bool isBold) {
  static Recent<std::string, float> widths(4096);
  // The extra character keeps the bold width of a text apart from its normal one.
  return widths.Get(isBold ? text + '\1' : text, [&] {
    int width = 0, height = 0;
    TTF_SizeUTF8(MeasuringFont(isBold), text.c_str(), &width, &height);
    // The answer is for a size of 1: a text 128 pixels wide at the measuring size of 64 gives 2.
    return static_cast<float>(width) / MeasuringSize;
  });
}

bool IsGlyph(char32_t character) {
  // The emoji font also has plain characters such as digits. Everything up to 0xFF therefore
  // counts as a letter, and above that the text font comes first.
  return character > 0xFF && !TTF_GlyphIsProvided32(MeasuringFont(false), character) &&
         TTF_GlyphIsProvided32(GlyphFont(), character);
}

Picture Letters(const std::string& text, int size, bool isBold, int rim) {
  // All that changes the pixels is part of the key.
  return s_letters->Get(fmt::format("{}\1{}\1{}\1{}", size, isBold, rim, text), [&] {
    return ToPicture(TTF_RenderUTF8_Blended(WritingFont(size, isBold, rim), text.c_str(), {255, 255, 255, 255}));
  });
}

void ForgetLetters() { *s_letters = {}; }

Picture Glyph(const std::string& glyph, int size) {
  static Static<Remembered<256, std::string, Picture>> pictures;
  return pictures->Get(fmt::format("{}\1{}", size, glyph), [&] {
    auto whole = WholeGlyph(glyph).Unpacked();
    // An empty picture can't be scaled, so a missing glyph ends here.
    if (!whole) return whole;
    auto scaled = Scaled(whole, size);
    // The result is always a square: a glyph of 136 by 128 at size 32 is scaled to 32 by 30 and
    // gets one transparent row above and below.
    return Framed(scaled, {0, 0}, {scaled.Width(), scaled.Height()}, ivec2(size));
  });
}

// Renders the glyphs that sprites refer to, so that Glyph finds them ready. Pictures that belong
// to a bundle are passed over.
Task<> PrepareGlyphs() {
  constexpr int perFrame = 4;
  int unpacked = 0;
  for (auto& asset : Assets::All()) {
    if (asset.Type != AssetIndex<Picture> || !BundleCache::BundlesWith(asset.Path).empty()) continue;
    auto picture = Assets::Get<Picture>(asset.Info.Address);
    auto glyph = picture && picture.Data()->Sprite ? picture.Data()->Sprite->Glyph : "";
    if (glyph.empty() || s_wholeGlyphs->contains(glyph)) continue;
    WholeGlyph(glyph);
    // Rendering is slow, so the work pauses until the next frame after every fourth new glyph;
    // known ones don't count.
    if (++unpacked % perFrame == 0) co_await NextFrame();
  }
}

}  // namespace engine::Fonts
