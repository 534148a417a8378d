/*
 * Counts the enabled texts in a shared counter; only the step from 0 to 1 discards letters.
 */
#include "game/devtools/gallery/text_with_dynamic_font.h"

#include "engine/view/fonts.h"

FIELDS(TextWithDynamicFont)

void TextWithDynamicFont::Enabled() {
  if ((*s_usageCount)++ == 0) Fonts::ForgetLetters();
}

void TextWithDynamicFont::Disabled() { *s_usageCount = std::max(0, *s_usageCount - 1); }
