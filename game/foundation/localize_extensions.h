#pragma once

namespace LocalizeExtensions {

// Fills the place {[param]} of a translated text. `Localization::Fill` does several at once.
std::string ReplaceLocalize(const std::string& str, const std::string& param, const std::string& replaceText);

}  // namespace LocalizeExtensions
