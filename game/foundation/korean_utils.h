#pragma once

// Korean particles depend on the end of the word before them. Texts hold both forms, such as 책(을)를, until the word
// is known.
namespace KoreanUtils {

std::string ValidateJosa(const std::string& src);
std::string ValidateJosaForRichText(const std::string& src);  // there may be a tag between word and particle
bool HasJong(char32_t letter);                                // a syllable that ends in a consonant
bool HasJongExceptRieul(char32_t letter);

}  // namespace KoreanUtils
