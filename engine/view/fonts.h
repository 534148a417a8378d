#pragma once

namespace engine {

// Texts and glyphs of the installed fonts as pictures of pixels.
namespace Fonts {

constexpr float LineHeight = 1.22f;  // in font sizes, like all lengths here
constexpr float Baseline = 0.39f;    // below the middle of a line
constexpr float Rim = 0.11f;         // of an outlined text

float WidthOf(const std::string& text, bool isBold);  // letters only, no glyphs
bool IsGlyph(char32_t character);                     // whether only the colour emoji font has this character

// White, to be tinted. `rim` pixels are added all around.
Picture Letters(const std::string& text, int size, bool isBold, int rim = 0);
void ForgetLetters();  // frees the pictures of letters that it has kept
// Cut to its visible pixels, in the middle of a square of this size.
Picture Glyph(const std::string& glyph, int size);

// Unpacks the glyphs of the shipped sprites, a few per frame, because a window may show dozens at once.
Task<> PrepareGlyphs();

}  // namespace Fonts

}  // namespace engine
