#pragma once

namespace LocalizeExtensions {

// Fills the place {[param]} of a translated text. `Localization::Fill` does several at once.
std::string ReplaceLocalize(const std::string& str, const std::string& param, const std::string& replaceText);

// "5.5%" as the player's language writes it: "5,5%" in German.
std::string WithDecimalSign(std::string number);

}  // namespace LocalizeExtensions
