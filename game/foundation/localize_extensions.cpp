/*
 * Fills one place of a translated text and adapts numbers to the language: for German, each point
 * in the text becomes a comma.
 */
#include "game/foundation/localize_extensions.h"

std::string LocalizeExtensions::ReplaceLocalize(const std::string& str, const std::string& param,
                                                const std::string& replaceText) {
  return Localization::Fill(str, {{param, replaceText}});
}

std::string LocalizeExtensions::WithDecimalSign(std::string number) {
  if (Localization::LanguageCode() == "de") std::ranges::replace(number, '.', ',');
  return number;
}
