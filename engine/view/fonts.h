#pragma once

namespace engine {

// Texts and glyphs of the installed fonts as pictures of pixels.
namespace Fonts {

constexpr float LineHeight = 1.22f;  // in font sizes, as all lengths here
constexpr float Baseline = 0.39f;    // below the middle of a line
constexpr float Rim = 0.11f;         // of an outlined text

float WidthOf(const std::string& text, bool isBold);  // of letters alone
bool IsGlyph(char32_t character);                     // one that stands in the colour emoji font only

// White, to be tinted. `rim` pixels are added all around.
Picture Letters(const std::string& text, int size, bool isBold, int rim = 0);
void ForgetLetters();  // the pictures that it has kept of them
// Cut to its visible pixels, in the middle of a square of this size.
Picture Glyph(const std::string& glyph, int size);

// Unpacks the glyphs of the sprites that the program brings along, a few a frame: a window may show dozens at once.
Task<> PrepareGlyphs();

}  // namespace Fonts

}  // namespace engine
