/*
 * Replaces the double forms of Korean particles by the one that fits the letter before them.
 * `Validate` walks through the text, copies whatever is no particle, and chooses by the final
 * consonant of the preceding letter, computed from its code point. In rich text one tag directly
 * before the particle is skipped.
 */
#include "game/foundation/korean_utils.h"

namespace {

struct Josa {
  std::string_view Place, AfterConsonant, AfterVowel;
};
constexpr std::string_view Direction = "(으)로";  // treats ㄹ like a vowel
constexpr Josa Josas[] = {{"(이)가", "이", "가"},    {"(와)과", "과", "와"},  {"(을)를", "을", "를"},
                          {"(은)는", "은", "는"},    {"(아)야", "아", "야"},  {"(이)여", "이여", "여"},
                          {Direction, "으로", "로"}, {"(이)라", "이라", "라"}};

constexpr int FinalConsonants = 28, Rieul = 8;

// Unicode orders the syllables in groups of 28 by their final consonant, with none at 0. 책 is
// 0xCC45, which lies 8261 after 0xAC00, and 8261 % 28 is 1: it ends in a consonant.
int FinalConsonant(char32_t letter) {
  return letter >= 0xAC00 && letter <= 0xD7A3 ? (letter - 0xAC00) % FinalConsonants : 0;
}

// The last code point of a text. Hangul takes three bytes; other letters do not matter here.
char32_t LastLetter(std::string_view text) {
  // Only a lead byte of the form 1110xxxx begins three bytes. Anything else gives 0, which counts
  // as ending in a vowel.
  if (text.size() < 3 || (text[text.size() - 3] & 0xF0) != 0xE0) return 0;
  auto bits = [&](int fromEnd, int mask) { return char32_t(text[text.size() - fromEnd] & mask); };
  return bits(3, 0x0F) << 12 | bits(2, 0x3F) << 6 | bits(1, 0x3F);
}

std::string_view WithoutLastTag(std::string_view text) {
  // Without a tag at the end `opening` is npos, and `substr` keeps the whole text.
  size_t opening = text.ends_with('>') ? text.rfind('<') : std::string_view::npos;
  return text.substr(0, opening);
}

std::string Validate(std::string_view src, bool isRichText) {
  std::string text;
  for (size_t i = 0; i < src.size();) {
    auto josa = std::ranges::find_if(Josas, [&](auto& josa) { return src.substr(i).starts_with(josa.Place); });
    if (josa == std::end(Josas)) {
      text += src[i++];
      continue;
    }
    auto before = isRichText ? WithoutLastTag(src.substr(0, i)) : src.substr(0, i);
    // 서울(으)로 becomes 서울로, since ㄹ is excepted here, but 서울(을)를 becomes 서울을.
    auto endsInConsonant = josa->Place == Direction ? KoreanUtils::HasJongExceptRieul : KoreanUtils::HasJong;
    // A particle with nothing before it takes the form after a consonant.
    text += before.empty() || endsInConsonant(LastLetter(before)) ? josa->AfterConsonant : josa->AfterVowel;
    i += josa->Place.size();
  }
  return text;
}

}  // namespace

std::string KoreanUtils::ValidateJosa(const std::string& src) { return Validate(src, false); }
std::string KoreanUtils::ValidateJosaForRichText(const std::string& src) { return Validate(src, true); }
bool KoreanUtils::HasJong(char32_t letter) { return FinalConsonant(letter) != 0; }
bool KoreanUtils::HasJongExceptRieul(char32_t letter) { return HasJong(letter) && FinalConsonant(letter) != Rieul; }
